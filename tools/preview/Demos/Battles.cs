using BattleSample;
using Engine;
using K7.ServerAPI;
using QinglanValley;
using Scripts.GUI.Logic;

namespace Preview.Demos;

/// <summary>The battle screen in the middle of a fight.</summary>
public sealed class Battle : Demo
{
    public override void Build(World world) => SampleBattle.Show(world);
}

/// <summary>The end of a battle.</summary>
public sealed class BattleResult : Demo
{
    public override void Build(World world) => SampleBattle.Show(world).End();
}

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

/// <summary>Cards are chosen for a ranked battle.</summary>
public sealed class Pick : PlayerDemo
{
    public override void Build(World world)
    {
        var api = GameHostApiCtrl.Current!;
        foreach (var key in (string[])["mo_zhezhi", "qi_ye", "ji_hanyan", "lu_xiaoman", "fenghuo", "tongchou", "fudi", "jifeng", "zhanjiang", "huxin"])
            world.Complete(api.AddCardForTest(key, 1, 0));
        world.Complete(api.AddSynchroOrbForTest("qianlan", 1, 5));
        world.Complete(api.EquipRankSynchroOrb(api.Root!.SynchroOrbs[0].UUID!));
        BattleFactory.OpenMatchRoom();
        world.Complete(Choose());
    }

    private static async Task Choose()
    {
        await Frame.Until(() => UIManager.Instance.GetWindow<RankPickPanel>() is { m_TipText.Text: "请你禁用卡牌！" });
        await Take(0);
        for (var i = 0; i < 3; i++)
        {
            await Frame.Until(() => UIManager.Instance.GetWindow<RankPickPanel>() is { m_TipText.Text: "请你选择卡牌！" });
            await Take(i + 1);
        }
    }

    private static async Task Take(int index)
    {
        var panel = UIManager.Instance.GetWindow<RankPickPanel>()!;
        var card = panel.m_HeroList.Children[index].Owner.Get<Button>()!;
        card.Click();
        card.Click();
        await Frame.Until(() => card.IsGone());
    }
}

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
