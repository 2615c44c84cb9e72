namespace QinglanValley;

/// <summary>News of the game.</summary>
public sealed class AnnouncementPanel : UIWindow
{
}
