using Engine;
using Scripts.GameMap;

namespace Preview.Demos;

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
