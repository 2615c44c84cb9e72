using Engine;
using K7.ServerAPI;
using QinglanValley;

namespace Preview.Demos;

/// <summary>The arena with a rival's team.</summary>
public sealed class Arena : PlayerDemo
{
    public override void Build(World world)
    {
        world.Complete(GameHostApiCtrl.Current!.AddLeitaiTicket(3));
        var panel = UIManager.Instance.ShowWindow<LeitaiPanel>()!;
        world.Complete(Choose(panel));
    }

    private static async Task Choose(LeitaiPanel panel)
    {
        await Frame.Until(() => panel.m_RivalListRoot.Children.Count > 0);
        panel.m_RivalListRoot.Children[^2].Owner.Get<Button>()!.Click();
    }
}
