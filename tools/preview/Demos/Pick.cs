using Engine;
using K7.ServerAPI;
using QinglanValley;
using Scripts.GUI.Logic;

namespace Preview.Demos;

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
