using ZiruZudidu;

namespace Story.Tests;

/// <summary>
/// Somebody who can walk, and a marker six units to his right that looks to the left: under every kind of name that nodes of maps and
/// films use.
/// </summary>
public sealed class Stage : ScreenTest
{
    private const string Group = "台", Who = "莫折枝", Marker = "右", Missing = "nobody";

    public Stage()
    {
        Cast = World.Assets.Get<RoleConfigAsset>("Assets/BuildSource/Story/cast/mo_zhezhi.asset")!;
        ZiruZudiduManager.Instance.LoadStoryConfig(new() { ShowRoles = [Cast] });
        Person = ZiruZudiduManager.Instance.GetRoleObject(Who);
        Person.Transform.Position = default;
        Person.Add<NavigationAgent>();
        Person.GetOrAdd<CharacterController>().Enabled = true;
        Place = new SceneObject(Marker);
        (Place.Transform.Position, Place.Transform.Euler) = (new(6, 0, 0), new(0, -90, 0));

        var names = new SceneObject("names");
        names.Add<SceneObjectBinding>().Bindings = [new() { Key = Who, Bind = Person }, new() { Key = Marker, Bind = Place }];
        names.Add<SceneObjectBindingV2>().Groups = [new() { Group = Group, Bindings = [new() { Key = Who, Obj = Person }, new() { Key = Marker, Obj = Place }] }];
        names.Add<StudioBindingReference>().Groups = [new() { Group = Group, Bindings = [new() { Key = Marker, Obj = Place }] }];
        SceneBindingOption.LinkSceneConfig();
        StudioSceneBindingOption.LinkSceneConfig();
    }

    public RoleConfigAsset Cast { get; }
    public SceneObject Person { get; }
    public SceneObject Place { get; }
    public HybridMixer Mixer => Person.Get<HybridMixer>()!;
    public bool CanWalk => Person.Get<NavigationAgent>()!.Enabled && Person.Get<CharacterController>()!.Enabled;

    /// <summary>The clip that he plays.</summary>
    public string Motion => (Mixer.Playing as ClipState)?.Clip.Name ?? "";

    public static SceneBindingOption Person2 => new() { m_Group = Group, m_BindingKey = Who };
    public static StoryConfigOption Role => new() { m_BindingKey = Who };

    // With a marker that isn't there, the act fails.

    public static SceneBindingOption Marker2(bool isThere) => new() { m_Group = Group, m_BindingKey = isThere ? Marker : Missing };
    public static StudioSceneBindingOption MarkerOnStage(bool isThere) => new() { m_Group = Group, m_BindingKey = isThere ? Marker : Missing };
    public static string PersonKey => Who;
    public static string MarkerKey(bool isThere) => isThere ? Marker : Missing;

    public AnimationClip Clip(string name) => World.Assets.Get<AnimationClip>($"Assets/BuildSource/Clips/{name}.anim")!;

    /// <summary>Lets an act begin. One that fails tells it by its exception, as it does to the graph.</summary>
    public Task Begin(Func<Task> act)
    {
        try { return act(); }
        catch (Exception e) { return Task.FromException(e); }
    }
}
