namespace QinglanValley;

/// <summary>Waits for an opponent.</summary>
public sealed class MatchingPanel : UIWindow
{
}
