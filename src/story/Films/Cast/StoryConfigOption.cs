namespace ZiruZudidu;

/// <summary>Names a role of the film.</summary>
public sealed class StoryConfigOption
{
    [NamedIn("*/Story/cast/*", "Name")] public string m_BindingKey = "";

    public static List<string>? BindingKeys =>
        ZiruZudiduGraphEditorInstance.Instance is { storyConfig: not null } editor ? editor.GetConfigKeys() : null;
}
