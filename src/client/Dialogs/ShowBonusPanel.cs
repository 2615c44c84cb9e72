/*
 * Lists one item for each reward and runs the caller's callback when the back button is pressed.
 */
namespace QinglanValley;

/// <summary>Rewards, the most important first.</summary>
public sealed class ShowBonusPanel : UIWindow
{
    private const string ItemTemplate = "Assets/BuildSource/Prefabs/UI/Items/BonusItem.prefab";

    public Button m_BackButton = null!;
    public RectTransform m_BonusRoot = null!;

    private Action? closed;

    public override string OpenSound => "ui/meridian.ogg";

    public void SetBonusData(IEnumerable<BonusShowInfo> rewards, Action? closed)
    {
        this.closed = closed;
        // The manager can hand back a panel that is already open, with the items of an earlier
        // call.
        m_BonusRoot.Owner.DestroyChildren();
        var template = World.Assets.Get<BonusItemUI>(ItemTemplate)!;
        // Equal priorities keep the order they came in.
        foreach (var reward in rewards.OrderByDescending(reward => reward.Priority))
            template.Instantiate(m_BonusRoot).BindInstance(reward);
    }

    protected override void OnSpawn() => m_BackButton.Clicked = () =>
    {
        // Closes first, so that rewards shown by the callback aren't closed after it.
        Close();
        closed?.Invoke();
    };
}
