namespace QinglanValley;

/// <summary>Hides the screen as long as it is held: <c>using var loading = UIManager.Instance.ShowWindow&lt;LoadingPanelUI&gt;();</c></summary>
public sealed class LoadingPanelUI : UIWindow, IDisposable
{
    public override bool HasOwnMotion => true;

    public void Dispose() => Close();
}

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

/// <summary>Turns the screen black, and light again.</summary>
public sealed class BlackPanel : UIWindow
{
    public Image m_BlackBG = null!;

    public override bool IsFullScreen => true;
    public override bool HasOwnMotion => true;

    /// <param name="isLight">What lies behind appears again.</param>
    /// <param name="seconds">How long it takes.</param>
    public async Task DoChangeScreen(bool isLight, float seconds) => await m_BlackBG.FadeTo(isLight ? 0 : 1, seconds).With(Ease.Linear);
}
