namespace QinglanValley;

/// <summary>The player's letters.</summary>
public sealed class EmailPanel : UIWindow
{
}
