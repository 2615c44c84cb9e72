namespace QinglanValley;

/// <summary>Hides the screen as long as it is held: <c>using var loading = UIManager.Instance.ShowWindow&lt;LoadingPanelUI&gt;();</c></summary>
public sealed class LoadingPanelUI : UIWindow, IDisposable
{
    public override bool HasOwnMotion => true;

    public void Dispose() => Close();
}
