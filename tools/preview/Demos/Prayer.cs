using Engine;
using K7.ServerAPI;
using QinglanValley;

namespace Preview.Demos;

/// <summary>What a prayer brings.</summary>
public sealed class Prayer : PlayerDemo
{
    public override void Build(World world)
    {
        // He has heard what is said on the first visit.
        world.Complete(GameHostApiCtrl.Current!.SetKeyValues("hint_pray", "1"));
        world.Complete(UIManager.Instance.ShowWindow<PrayPanel>()!.OnClickTenPray());
    }
}
