namespace QinglanValley;

/// <summary>Covers the screen while a server is working, so that nobody presses twice. It goes with the last of those who show it.</summary>
public sealed class ConnectingPanel : UIWindow
{
    public Image m_Cover = null!;

    private int users;

    public override bool HasOwnMotion => true;

    /// <summary>One more needs it, and closes it once.</summary>
    public ConnectingPanel Use()
    {
        users++;
        return this;
    }

    public override void Close()
    {
        if (--users <= 0)
            base.Close();
    }
}
