namespace ZiruZudidu;

/// <summary>A role of films: its name, what stands on the stage for it, and how that moves.</summary>
public sealed class RoleConfigAsset : Asset
{
    private const string Default = "默认";

    public new string Name = "";
    public SceneObject? Prefab;

    /// <summary>How high above its feet cameras look.</summary>
    public float LookAtHeight;
    public List<AnimationConfig> Animations = [];

    public AnimationClip? GetAnimation(string name) => Animations.Find(one => one.Name == name)?.Clip;
    public AnimationClip? GetDefaultAnimation() => GetAnimation(Default);
}

public sealed class AnimationConfig
{
    [NamedIn("Story.dll")] public string Name = "";
    public AnimationClip? Clip;

    /// <summary>For authors: what a role of the cast that they work with can do.</summary>
    public static List<(string Name, AnimationClip? Clip)> ListOf(StoryConfigOption role) =>
        [.. ZiruZudiduGraphEditorInstance.Instance.GetRoleConfig(role.m_BindingKey)?.Animations.Select(one => (one.Name, one.Clip)) ?? []];
}

/// <summary>How somebody looks while he speaks. Two lines have the same speaker when the names of these assets are equal.</summary>
public sealed class RoleDialogConfigAsset : Asset
{
    private const string Default = "默认";

    public new string Name = "";
    public string ShowName = "";
    public List<DialogHeadConfig> Heads = [];

    /// <summary>His face in the default portrait.</summary>
    public DialogHeadAnimationConfig HeadAnimationConfig = new();
    public DialogHeadTalkAnimationConfig DialogTalkAnimationConfig = new();

    public Sprite? GetHead(string name) => Heads.Find(head => head.Name == name)?.Head;
    public Sprite? GetDefaultHead() => GetHead(Default);
    public List<string> GetKeys() => [.. Heads.Select(head => head.Name)];
}

public sealed class DialogHeadConfig
{
    public string Name = "";
    public Sprite? Head;
}

/// <summary>Ways to move the lips; each time another.</summary>
public sealed class DialogHeadTalkAnimationConfig
{
    public List<DialogHeadAnimationConfig> Clips = [];
}

/// <summary>Who plays in a film.</summary>
public sealed class StoryConfig
{
    public List<RoleConfigAsset> ShowRoles = [];
}

/// <summary>Names a role of the film.</summary>
public sealed class StoryConfigOption
{
    [NamedIn("*/Story/cast/*", "Name")] public string m_BindingKey = "";

    public static List<string>? BindingKeys =>
        ZiruZudiduGraphEditorInstance.Instance is { storyConfig: not null } editor ? editor.GetConfigKeys() : null;
}

/// <summary>The cast with which an author works, for him to choose from.</summary>
public sealed class ZiruZudiduGraphEditorInstance : KXSingleton<ZiruZudiduGraphEditorInstance>
{
    public StoryConfig? storyConfig;

    public void SetStoryConfig(StoryConfig storyConfig) => this.storyConfig = storyConfig;

    public List<string> GetConfigKeys() => [.. storyConfig?.ShowRoles.Select(role => role.Name) ?? []];

    public RoleConfigAsset? GetRoleConfig(string key)
    {
        if (string.IsNullOrEmpty(key) || storyConfig is null)
            return null;
        var found = storyConfig.ShowRoles.Find(role => role.Name == key);
        if (found is null)
            EngineConsole.Error("未找到对应的角色配置：" + key);
        return found;
    }
}
