using Engine;
using QinglanValley;

namespace Preview.Demos;

/// <summary>What a prayer brings.</summary>
public sealed class Prayer : PlayerDemo
{
    public override void Build(World world)
    {
        world.Complete(UIManager.Instance.ShowWindow<PrayPanel>()!.OnClickTenPray());
    }
}
