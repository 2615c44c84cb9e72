using Engine;
using K7.ServerAPI;
using QinglanValley;
using RV58.Bean;
using Scripts.GameMap;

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

/// <summary>The second page of the main road: what it opened.</summary>
public sealed class Dungeons : Tower
{
    protected override int Won => 60;

    protected override void Show(InfiniteTowerPanel panel) => panel.m_FarmButton.Click();
}

/// <summary>All dungeons, of which a new player may enter few.</summary>
public sealed class Farms : PlayerDemo
{
    public override void Build(World world)
    {
        UIManager.Instance.ShowWindow<FarmListPanel>()!.ShowFarmsByType(FarmType.Equip, "");
    }
}

/// <summary>A dungeon as a dialog.</summary>
public sealed class Floor : PlayerDemo
{
    public override void Build(World world) => UIManager.Instance.ShowWindow<InfiniteBattleDetailPanel>()!.Show(FarmFieldBean.Get("yitai_5")!);
}

/// <summary>The road of the first chapter, with somebody who walks past the wine shop.</summary>
public sealed class RoadWalk : PlayerDemo
{
    public override void Build(World world) => Walk(world, "shanlu", new(-3, 0, 6), new(2.5f, 0, 12));

    internal static void Walk(World world, string map, Vector3 from, Vector3 to)
    {
        _ = world.Scenes.Load("Assets/BuildSource/Maps/" + map).Result;
        K7GameSceneConfig.Current!.m_Player!.Transform.Position = from;
        Go().Forget();

        async Task Go()
        {
            await Frame.Wait(1);
            for (var back = false; ; back = !back)
            {
                world.Scenes.First<K7PlayerInputControl>()?.WalkTo(back ? from : to);
                await Frame.Wait(4);
            }
        }
    }
}

/// <summary>The ferry by night, with somebody who walks to those who wait there.</summary>
public sealed class FerryWalk : PlayerDemo
{
    public override void Build(World world) => RoadWalk.Walk(world, "dukou", new(0, 0, -1), new(-1, 0, 12));
}
