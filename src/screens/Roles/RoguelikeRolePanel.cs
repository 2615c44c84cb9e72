namespace QinglanValley;

/// <summary>Heroes and skills as they are in the running journey.</summary>
public sealed class RoguelikeRolePanel : UIWindow
{
    public override bool IsFullScreen => true;

    public void ShowRoleInfo(string roleKey) { }

    public void ShowSkillInfo(string skillKey) { }
}
