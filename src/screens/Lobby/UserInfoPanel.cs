namespace QinglanValley;

/// <summary>Who plays, and the settings.</summary>
public sealed class UserInfoPanel : UIWindow
{
}
