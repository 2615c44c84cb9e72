namespace QinglanValley;

/// <summary>Draws new cards.</summary>
public sealed class PrayPanel : UIWindow
{
    /// <summary>The item that one prayer takes.</summary>
    public const string Orb = "祈福灵珠";

    public override bool IsFullScreen => true;
}
