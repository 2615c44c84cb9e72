namespace ZiruZudidu;

public sealed class AnimationConfig
{
    [NamedIn("Story.dll")] public string Name = "";
    public AnimationClip? Clip;

    /// <summary>For authors: what a role of the cast that they work with can do.</summary>
    public static List<(string Name, AnimationClip? Clip)> ListOf(StoryConfigOption role) =>
        [.. ZiruZudiduGraphEditorInstance.Instance.GetRoleConfig(role.m_BindingKey)?.Animations.Select(one => (one.Name, one.Clip)) ?? []];
}
