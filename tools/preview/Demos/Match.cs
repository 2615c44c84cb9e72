using Engine;
using K7.ServerAPI;
using QinglanValley;

namespace Preview.Demos;

/// <summary>The search for an opponent, with an orb in the formation.</summary>
public sealed class Match : PlayerDemo
{
    public override void Build(World world)
    {
        var host = GameHostApiCtrl.Current!;
        world.Complete(host.AddSynchroOrbForTest("qianlan", 1, 5));
        world.Complete(host.EquipSynchroOrb(host.Root!.SynchroOrbs[0].UUID!, host.Root.SelectedRankTeamIndex));
        UIManager.Instance.ShowWindow<MatchingPanel>();
    }
}
