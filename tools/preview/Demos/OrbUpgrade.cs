using Engine;
using QinglanValley;

namespace Preview.Demos;

/// <summary>The same, while the orb is being upgraded.</summary>
public sealed class OrbUpgrade : Orbs
{
    public override void Build(World world)
    {
        base.Build(world);
        var panel = UIManager.Instance.GetWindow<SynchroOrbPanel>()!;
        panel.m_UpgradeButton.Click();
        foreach (var place in panel.m_UpgradeRoot.Children.Take(3).ToList())
            place.Owner.Get<Button>()!.Click();
    }
}
