using Engine;
using K7.ServerAPI;
using QinglanValley;

namespace Preview.Demos;

/// <summary>The main road of a player who has come some way.</summary>
public class Tower : PlayerDemo
{
    protected virtual int Won => 14;

    public override void Build(World world)
    {
        var api = GameHostApiCtrl.Current!;
        for (var floor = 0; floor < Won; floor++)
            world.Complete(api.WinInfiniteFloor());
        Show(UIManager.Instance.ShowWindow<InfiniteTowerPanel>()!);
    }

    protected virtual void Show(InfiniteTowerPanel panel) { }
}
