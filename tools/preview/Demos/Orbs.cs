using Engine;
using K7.ServerAPI;
using QinglanValley;

namespace Preview.Demos;

/// <summary>Orbs of somebody who has many, with one chosen.</summary>
public class Orbs : PlayerDemo
{
    public override void Build(World world)
    {
        world.Complete(Fill());
        var panel = UIManager.Instance.ShowWindow<SynchroOrbPanel>()!;
        panel.m_OrbMainRoot.GetBelow<SynchroOrbItemUI>()!.TriggerClickEvent();
    }

    private static async Task Fill()
    {
        var api = GameHostApiCtrl.Current!;
        await api.TestAddMoney();
        foreach (var kind in (string[])["bairen", "zheji", "tanlang", "qianlan", "xiaoran", "tianyan", "suxue", "tingchao", "lianhuan", "shanyue"])
            for (var star = 2; star <= 5; star++)
                await api.AddSynchroOrbForTest(kind, 1, star);
        var orbs = api.Root!.SynchroOrbs;
        await api.EquipSynchroOrb(orbs[3].UUID!, 0);
        foreach (var orb in orbs.Where(orb => orb.Star == 5).Take(4).ToList())
            await api.EquipRankSynchroOrb(orb.UUID!);
        UnseenPieces.SynchroOrbs().Update(orbs.Select(orb => orb.UUID), uuid => uuid[0] == 'a');
    }
}
