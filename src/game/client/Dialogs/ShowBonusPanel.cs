namespace QinglanValley;

/// <summary>Rewards, the most important first; equal ones count together.</summary>
public sealed class ShowBonusPanel : UIWindow
{
    public Button m_BackButton = null!;
    public RectTransform m_BonusRoot = null!;

    private Action? m_CloseCallback;

    public override string OpenSound => "ui/meridian.ogg";

    public void SetBonusData(IEnumerable<BonusShowInfo> rewards, Action? closed)
    {
        m_CloseCallback = closed;
        m_BonusRoot.ClearChildren();
        foreach (var reward in BonusShowInfo.Merge(rewards).OrderByDescending(reward => reward.Priority))
            UITools.CreateBonusItem(reward, m_BonusRoot);
    }

    protected override void OnSpawn() => m_BackButton.Clicked = () =>
    {
        Close();
        m_CloseCallback?.Invoke();
    };
}
