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

/// <summary>A player's heroes. He is well off.</summary>
public sealed class Heroes : PlayerDemo
{
    public override void Build(World world)
    {
        var api = GameHostApiCtrl.Current!;
        world.Complete(api.SetDataToMiddleVIP());
        foreach (var set in (string[])["guiyan", "jinghu"])
            world.Complete(api.AddEquipmentForTest(set, 6, 4));
        UIManager.Instance.ShowWindow<RolePanel>()!.ShowRoleInfo("");
    }
}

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

/// <summary>Equipment of somebody who has much of it, while a piece is being upgraded.</summary>
public sealed class Pieces : PlayerDemo
{
    public override void Build(World world)
    {
        world.Complete(Fill());
        var panel = UIManager.Instance.ShowWindow<EquipmentPanel>()!;
        panel.m_UpgradeButton.Click();
        panel.m_AutoSelectButton.Click();
    }

    private static async Task Fill()
    {
        var api = GameHostApiCtrl.Current!;
        await api.TestAddMoney();
        foreach (var set in (string[])["guiyan", "jinghu", "tingyu", "liaoyuan", "lianbi", "zhugu"])
            for (var star = 2; star <= 5; star++)
                await api.AddEquipmentForTest(set, 4, star);
        var data = api.Root!;
        foreach (var (piece, hero) in data.Equipments.DistinctBy(piece => piece.Data!.Type).Zip(data.Heroes))
            await api.EquipEquipment(piece.UUID!, hero.Key);
        UnseenPieces.Equipment().Update(data.Equipments.Select(piece => piece.UUID), uuid => uuid[0] == 'a');
    }
}

/// <summary>A player with many pieces chooses one.</summary>
public sealed class Selection : PlayerDemo
{
    public override void Build(World world)
    {
        var api = GameHostApiCtrl.Current!;
        foreach (var star in (int[])[2, 3, 4, 5])
            foreach (var set in (string[])["guiyan", "jinghu", "tingyu"])
                world.Complete(api.AddEquipmentForTest(set, 3, star));
        UITools.ShowSelect(api.Root!.Equipments, _ => { });
        world.Scenes.All<EquipmentItemUI>()[0].m_Button.Click();
    }
}
