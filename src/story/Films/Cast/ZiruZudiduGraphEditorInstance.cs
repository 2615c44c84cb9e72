namespace ZiruZudidu;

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
