using BattleSample;
using Engine;

namespace Preview.Demos;

/// <summary>The battle screen in the middle of a fight.</summary>
public sealed class Battle : Demo
{
    public override void Build(World world) => SampleBattle.Show(world);
}
