namespace QinglanValley;

/// <summary>Covers the screen while a server is working, so that nobody presses twice. It goes with the last of those who show it.</summary>
public sealed class ConnectingPanel : UIWindow
{
    private const float DoubleClickSeconds = 0.25f, DoubleClickPixels = 10;

    public Image m_Cover = null!;

    private int users;
    private double since;
    private Vector2 place;

    public override bool HasOwnMotion => true;

    /// <summary>One more needs it, and closes it once.</summary>
    public ConnectingPanel Use()
    {
        users++;
        (since, place) = (Time.UnscaledNow, World.Input.PointerPosition);
        return this;
    }

    /// <summary>The second half of a double click isn't meant for what the answer has changed.</summary>
    public override void Close() => CloseSoon().CatchAndLog();

    private async Task CloseSoon()
    {
        await Frame.Until(() => Time.UnscaledNow >= since + DoubleClickSeconds || Vector2.Distance(World.Input.PointerPosition, place) > DoubleClickPixels);
        if (--users <= 0)
            base.Close();
    }
}
