using Engine;
using QinglanValley;

namespace Preview.Demos;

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
