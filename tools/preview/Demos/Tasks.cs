using Engine;
using K7.ServerAPI;
using QinglanValley;

namespace Preview.Demos;

/// <summary>Tasks of the day: collected, done, begun.</summary>
public sealed class Tasks : PlayerDemo
{
    public override void Build(World world)
    {
        var api = GameHostApiCtrl.Current!;
        world.Complete(api.AddDailyTaskProgress("1", 2));
        world.Complete(api.AddDailyTaskProgress("2", 3));
        world.Complete(api.CollectDailyTaskBonus("1"));
        UIManager.Instance.ShowWindow<DailyTaskPanel>();
    }
}
