namespace QinglanValley;

/// <summary>Covers the screen while a server is working, so that nobody presses twice. It goes with the last of those who show it.</summary>
public sealed class ConnectingPanel : UIWindow
{
    private const float DoubleClickSeconds = 0.25f;

    public Image m_Cover = null!;

    private int users;
    private double since;

    public override bool HasOwnMotion => true;

    /// <summary>One more needs it, and closes it once.</summary>
    public ConnectingPanel Use()
    {
        users++;
        since = Time.UnscaledNow;
        return this;
    }

    /// <summary>The second half of a double click isn't meant for what the answer has changed.</summary>
    public override void Close() => CloseSoon().CatchAndLog();

    private async Task CloseSoon()
    {
        await Frame.Until(() => Time.UnscaledNow >= since + DoubleClickSeconds);
        if (--users <= 0)
            base.Close();
    }
}
