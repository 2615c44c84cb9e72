using Engine;
using QinglanValley;

namespace Preview.Demos;

/// <summary>What a prayer brings. Needs a player.</summary>
public sealed class Prayer : Demo
{
    public override void Build(World world)
    {
        var panel = UIManager.Instance.ShowWindow<PrayPanel>()!;
        world.Complete(panel.OnClickTenPray());
    }
}
