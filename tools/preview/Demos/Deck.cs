using Engine;
using K7.ServerAPI;
using QinglanValley;

namespace Preview.Demos;

/// <summary>The formations of a player with many cards and an orb.</summary>
public sealed class Deck : PlayerDemo
{
    public override void Build(World world)
    {
        var api = GameHostApiCtrl.Current!;
        world.Complete(api.SetDataToMiddleVIP());
        world.Complete(api.AddSynchroOrbForTest("bairen", 1, 4));
        world.Complete(api.EquipSynchroOrb(api.Root!.SynchroOrbs[0].UUID!, 0));
        UIManager.Instance.ShowWindow<DeckPanel>();
    }
}
