namespace QinglanValley;

/// <summary>Draws new cards.</summary>
public sealed class PrayPanel : UIWindow
{
    public override bool IsFullScreen => true;
}
