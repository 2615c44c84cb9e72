using Engine;
using QinglanValley;

namespace Preview.Demos;

/// <summary>The shop, with something chosen.</summary>
public sealed class ShopDetail : PlayerDemo
{
    public override void Build(World world)
    {
        var panel = UIManager.Instance.ShowWindow<ShopPanel>()!;
        panel.Show([ShopPanel.MainShop, "行侠商店"]);
        world.Complete(Frame.Until(() => panel.m_ShopRoot.Children.Count > 0 && UIManager.Instance.GetWindow<ConnectingPanel>() is null).AsTask());
        panel.m_ShopRoot.Children[0].Owner.Get<Button>()!.Click();
    }
}
