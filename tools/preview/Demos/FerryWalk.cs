using Engine;

namespace Preview.Demos;

/// <summary>The ferry by night, with somebody who walks to those who wait there.</summary>
public sealed class FerryWalk : PlayerDemo
{
    public override void Build(World world) => RoadWalk.Walk(world, "dukou", new(0, 0, -1), new(-1, 0, 12));
}
