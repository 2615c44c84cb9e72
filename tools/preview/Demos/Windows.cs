/*
 * Sets up game windows in a telling state for the preview tool. Exhibit finds these classes by
 * name, makes one and calls Build once, after the content is open. Those that derive from
 * PlayerDemo run with a logged-in Guest, so the current host API is there for them. Requests go
 * through world.Complete, so each has ended before the next step or window depends on it.
 */
using Engine;
using K7.ServerAPI;
using QinglanValley;

namespace Preview.Demos;

public sealed class Lobby : PlayerDemo
{
    public override void Build(World world) => UIManager.Instance.ShowWindow<MainPanel>();
}

/// <summary>Two pages of letters: read, collected, without anything, and with far too much in them.</summary>
public sealed class Letters : PlayerDemo
{
    public override void Build(World world)
    {
        var api = GameHostApiCtrl.Current!;
        Send("摊子替你留着", "");
        Send("第七天", "gold:200\ncard:jifeng#2");
        Send("擂台结算", "money:600\n钥匙碎片:2");
        Send("一封写得很长很长很长很长很长很长很长的家书，信封都快写不下了", "money:1000\ngold:30\nitem:祈福灵珠#1\n副本挑战券:3\ncard:dianjiang#1\ncard:shi_pan#1\n钥匙碎片:5");
        Send("第三天", "card:huichun#3\ncard:wen_sheng#1");
        // The indexes below count in the order that GetMailList returns, so another letter above
        // can change which ones are opened.
        var letters = world.Complete(api.GetMailList());
        world.Complete(api.ReadMail(letters[2].Id));
        // This one is read and then has its bonus delivered, while the letter before is only read,
        // so both states are on view.
        world.Complete(api.ReadMail(letters[3].Id));
        world.Complete(api.DeliverMail(letters[3].Id));
        UIManager.Instance.ShowWindow<EmailPanel>();

        void Send(string title, string bonus) => world.Complete(api.GMSendEmail(new() { Title = title, Content = title, Bonus = bonus }, api.Uid));
    }
}

/// <summary>Tasks of the day: collected, done, begun.</summary>
public sealed class Tasks : PlayerDemo
{
    public override void Build(World world)
    {
        var api = GameHostApiCtrl.Current!;
        // Progress comes before the bonus is collected. Task 1 ends up collected; task 2 gets its
        // progress and is left so.
        world.Complete(api.AddDailyTaskProgress("1", 2));
        world.Complete(api.AddDailyTaskProgress("2", 3));
        world.Complete(api.CollectDailyTaskBonus("1"));
        UIManager.Instance.ShowWindow<DailyTaskPanel>();
    }
}

/// <summary>What a prayer brings.</summary>
public sealed class Prayer : PlayerDemo
{
    public override void Build(World world)
    {
        // The ten prayers are run to their end here, so Build returns with their outcome and not
        // just an open panel.
        world.Complete(UIManager.Instance.ShowWindow<PrayPanel>()!.OnClickTenPray());
    }
}

/// <summary>The shop, with something chosen.</summary>
public sealed class ShopDetail : PlayerDemo
{
    public override void Build(World world)
    {
        var panel = UIManager.Instance.ShowWindow<ShopPanel>()!;
        panel.Show([ShopPanel.MainShop, "行侠商店"]);
        // Goods arrive from the host after Show returns. Without this wait Children[0] below could
        // fail on an empty list, or the click could come while the connecting window is still up.
        world.Complete(Frame.Until(() => panel.m_ShopRoot.Children.Count > 0 && UIManager.Instance.GetWindow<ConnectingPanel>() is null).AsTask());
        panel.m_ShopRoot.Children[0].Owner.Get<Button>()!.Click();
    }
}

/// <summary>A question in a story, with its picture behind.</summary>
public sealed class Story : Demo
{
    public override void Build(World world)
    {
        UIManager.Instance.ShowWindow<AVGBackground>()!.Show("qinglan", 0.9f);
        // Build doesn't wait for an answer to be chosen, so the task is let go and the question
        // stays open.
        UIManager.Instance.ShowWindow<SimpleDialogUI>()!.ShowSelect(
            "pei_jiujin", "<color=yellow>裴九斤</color>\n你背上那匣子，装的什么？轻成这样，走路都不响。", isLeft: true, ["不知道。", "收了钱，不能问。", "你掂掂。"]).Forget();
    }
}
