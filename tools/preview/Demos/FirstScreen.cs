using Engine;
using QinglanValley;

namespace Preview.Demos;

/// <summary>What the first screen asks when there is a new version.</summary>
public sealed class Updates : Demo
{
    public override void Build(World world)
    {
        _ = world.Scenes.Load("Title").Result;
        _ = world.Scenes.Load("Hotfix", add: true).Result;
        var screen = world.Scenes.First<HotPatchingUI>(includeInactive: true)!;
        screen.Owner.Active = true;
        screen.ShowProgress("正在下载更新包★ 7/12，速度 2.1MB/s. 已经下载 61.3%", 0.613f);
        screen.m_ContentPanel.ShowHotFixPanel(
            "有更新补丁，大小为（36.42MB）",
            "一、云外天的栈道通了，二十关。风大，抓紧栏杆。\n二、行侠添一段旅程：《余墨未干》。\n三、炉火旧址可以进了，里头有燎原与连璧两套兵甲。\n四、祈福多了两张武学：连营鼓、斩将。\n五、祁野数到二就放箭，查过了，不是毛病。\n六、擂台换了新木板，摔起来更响。\n七、酒铺的门修好了。它从来没坏，是门槛高了。\n八、还有一行，要往下翻。",
            "下载", "退出", null, null);
    }
}

/// <summary>What the first screen asks when the update server can't be reached.</summary>
public sealed class Offline : Demo
{
    public override void Build(World world)
    {
        _ = world.Scenes.Load("Title").Result;
        _ = world.Scenes.Load("Hotfix", add: true).Result;
        var screen = world.Scenes.First<HotPatchingUI>(includeInactive: true)!;
        screen.Owner.Active = true;
        screen.ShowProgress("正在连接服务器", 0);
        screen.m_MessageBoxPanel.ShowConfirmPanelAsync("网络异常", "网络异常，是否重试？", "确认", "直接进入游戏").Forget();
    }
}
