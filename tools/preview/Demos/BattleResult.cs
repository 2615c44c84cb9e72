using BattleSample;
using Engine;

namespace Preview.Demos;

/// <summary>The end of a battle.</summary>
public sealed class BattleResult : Demo
{
    public override void Build(World world) => SampleBattle.Show(world).End();
}
