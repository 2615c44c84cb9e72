using K7.BattleGUI;

namespace Corvane.Timeline;

/// <summary>Effects that belong to a motion.</summary>
public sealed class MotionControlTrack : TimelineTrack<MotionControlPlayableAsset>;

/// <summary>
/// Shows an object while it lasts, and leads the particles, timelines and scripts on it: a copy of a template that is put
/// beside somebody, or without a template an object of the scene.
/// </summary>
public sealed class MotionControlPlayableAsset : TimelineClip
{
    /// <summary>What names the copies; a copy within a copy of the same template is refused.</summary>
    private const string Mark = " [Timeline]";

    private const int k_MaxRandInt = 10000;

    private static readonly List<ITimeControl> below = [], authored = [];

    /// <summary>What the template needs; null until somebody asks. Directors do so in each frame.</summary>
    private double? needed;

    /// <summary>The name under which the director knows the object to lead, or the one that the copy hangs on.</summary>
    public string sourceGameObject { get; set; } = "";
    public SceneObject? prefabGameObject { get; set => (field, needed) = (value, null); }

    public bool updateParticle { get; set; } = true;

    /// <summary>A seed always gives the same picture. 0 becomes any other once.</summary>
    public uint particleRandomSeed { get => field == 0 ? field = (uint)Random.Shared.Next(1, k_MaxRandInt) : field; set; }

    public bool updateDirector { get; set; } = true;
    public bool updateITimeControl { get; set; } = true;

    /// <summary>Leads what is on the objects below, too.</summary>
    public bool searchHierarchy { get; set; }

    /// <summary>Without a template: the object is switched on for the clip.</summary>
    public bool active { get; set; } = true;
    public AfterClip postPlayback { get; set; } = AfterClip.Revert;

    /// <summary>The name of the object beside which the copy stands. Without one it stays where the template puts it, moved and turned in the world.</summary>
    public string locateGameObject { get; set; } = "";
    public Vector3 scale { get; set; } = Vector3.One;

    /// <summary>Away from <see cref="locateGameObject"/>: how far to its back, up, and to its right.</summary>
    public Vector3 offsetPosition { get; set; }

    /// <summary>Degrees by which it is turned against <see cref="locateGameObject"/>.</summary>
    public Vector3 offsetRotation { get; set; }

    /// <summary>The copy stays beside an object that moves; otherwise it is put there once each time that the clip begins.</summary>
    public bool alwaysSyncPosition { get; set; }

    /// <summary>The copy turns with the object.</summary>
    public bool alwaysSyncRotation { get; set; }

    /// <summary>Left out, it is what the template needs.</summary>
    public override double Duration
    {
        get => field > 0 || prefabGameObject is null ? field : needed ??= Longest(prefabGameObject);
        set;
    }

    protected override ClipBehaviour? CreateBehaviour(Director director, SceneObject target)
    {
        var source = director.Find(sourceGameObject);
        if (prefabGameObject is null)
            return source is null ? null : new ControlBehaviour(source, Led(source, director), active, postPlayback);
        if (IsWithinCopy(director))
        {
            EngineConsole.Warn($"Control Track Clip ({director.Timeline?.Name}) is causing a prefab to instantiate itself recursively. Aborting further instances.");
            return null;
        }
        var copy = PooledCopies.Take(prefabGameObject, source?.Transform);
        copy.Name = prefabGameObject.Name + Mark;
        copy.Active = false;
        copy.Transform.LocalScale = scale;
        var beside = director.Find(locateGameObject);
        if (beside is null)
        {
            copy.Transform.Position += offsetPosition;
            copy.Transform.Rotation *= Quaternion.FromEuler(offsetRotation);
        }
        return new MotionControlPlayableBehaviour(this, copy, beside, Led(copy, director));
    }

    /// <summary>Gives a copy back as it came.</summary>
    internal void Return(SceneObject copy)
    {
        if (copy.IsGone())
            return;
        below.Clear();
        authored.Clear();
        copy.Collect(below, includeInactive: true);
        prefabGameObject!.Collect(authored, includeInactive: true);
        for (var i = 0; i < authored.Count; i++)
        {
            if (below[i] is ParticleSystem particles)
                particles.Seed = ((ParticleSystem)authored[i]).Seed;
            ((Component)below[i]).Enabled = ((Component)authored[i]).Enabled;
        }
        copy.Name = prefabGameObject.Name;
        PooledCopies.Return(copy);
    }

    private static double Longest(SceneObject template)
    {
        var longest = 0.0;
        foreach (var particles in template.AllBelow<ParticleSystem>(includeInactive: true))
            longest = Math.Max(longest, particles.Duration);
        foreach (var director in template.AllBelow<Director>(includeInactive: true))
            longest = Math.Max(longest, director.Duration);
        return longest;
    }

    private List<ITimeControl> Led(SceneObject root, Director director)
    {
        below.Clear();
        root.Collect(below, includeInactive: true);
        var everywhere = searchHierarchy || root.Get<ParticleSystem>() is not null;
        var sparks = new HashSet<ParticleSystem>();
        var led = new List<ITimeControl>();
        foreach (var one in below)
        {
            switch (one)
            {
                case ParticleSystem particles:
                    particles.Seed = particleRandomSeed;
                    if (updateParticle && everywhere && !sparks.Contains(particles))
                        led.Add(particles);
                    // Those that it throws fly by themselves.
                    sparks.UnionWith(particles.AtBirth);
                    sparks.UnionWith(particles.AtDeath);
                    break;
                case Director player when player.Timeline == director.Timeline:
                    // It would lead itself.
                    player.Enabled &= prefabGameObject is null;
                    break;
                case Director player:
                    if (updateDirector && (searchHierarchy || player.Owner == root))
                        led.Add(player);
                    break;
                default:
                    if (updateITimeControl)
                        led.Add(one);
                    break;
            }
        }
        return led;
    }

    private bool IsWithinCopy(Director director)
    {
        for (var at = director.Transform; at is not null; at = at.Parent)
        {
            if (at.Owner.Name == prefabGameObject!.Name + Mark)
                return true;
        }
        return false;
    }
}

/// <summary>Puts the copy of a template beside somebody each time that its clip begins. The copy is there as long as the play.</summary>
public sealed class MotionControlPlayableBehaviour(
    MotionControlPlayableAsset asset, SceneObject copy, SceneObject? beside, IReadOnlyList<ITimeControl> led)
    : ControlBehaviour(copy, led, activates: true, AfterClip.Inactive)
{
    public SceneObject prefabInstance { get; } = copy;

    protected override void OnPlay()
    {
        Place(moves: true, turns: true);
        base.OnPlay();
    }

    protected override void OnFrame(double time)
    {
        if (asset.alwaysSyncPosition || asset.alwaysSyncRotation)
            Place(asset.alwaysSyncPosition, asset.alwaysSyncRotation);
        base.OnFrame(time);
    }

    protected override void OnDestroyed()
    {
        base.OnDestroyed();
        asset.Return(prefabInstance);
    }

    private void Place(bool moves, bool turns)
    {
        if (prefabInstance.IsGone() || beside.Alive() is not { Transform: var place })
            return;
        // Whoever leaps makes the ground shake where he lands.
        var landing = place.Position + (place.Owner.GetAbove<BattleRoleView>()?.WayLeft ?? default);
        if (moves)
            prefabInstance.Transform.Position = landing + GetVecRotateBy(asset.offsetPosition, place.Euler.y + 90);
        if (turns)
            prefabInstance.Transform.Rotation = place.Rotation * Quaternion.FromEuler(asset.offsetRotation);
    }

    /// <summary>Turns what lies on the ground; the height stays.</summary>
    private static Vector3 GetVecRotateBy(Vector3 offset, float angle)
    {
        var (sin, cos) = MathF.SinCos(angle / -180 * MathF.PI);
        return new(offset.x * cos - offset.z * sin, offset.y, offset.z * cos + offset.x * sin);
    }
}
