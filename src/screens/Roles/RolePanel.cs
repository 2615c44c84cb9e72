namespace QinglanValley;

/// <summary>The player's heroes and skills.</summary>
public sealed class RolePanel : UIWindow
{
    public override bool IsFullScreen => true;

    public void ShowRoleInfo(string roleKey) { }

    public void ShowSkillInfo(string skillKey) { }
}
