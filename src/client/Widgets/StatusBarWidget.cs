namespace QinglanValley;

/// <summary>The bars at the top of the large windows: money, tickets and the like.</summary>
public sealed class StatusBarWidget : UIWindowWidget
{
    /// <summary>From left to right.</summary>
    public List<StatusBarItem> m_StatusBarItems = null!;

    public void UnBind() => m_StatusBarItems.ForEach(item => item.UnBind());

    protected override void OnDespawn() => UnBind();
}
