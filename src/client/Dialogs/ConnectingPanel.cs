namespace QinglanValley;

/// <summary>Covers the screen while a server is working, so that nobody presses twice.</summary>
public sealed class ConnectingPanel : UIWindow
{
    public Image m_Cover = null!;

    public override bool HasOwnMotion => true;
}
