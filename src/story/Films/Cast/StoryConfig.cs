namespace ZiruZudidu;

/// <summary>Who plays in a film.</summary>
public sealed class StoryConfig
{
    public List<RoleConfigAsset> ShowRoles = [];
}
