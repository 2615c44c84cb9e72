using Engine;
using QinglanValley;
using RV58.Bean;

namespace Preview.Demos;

/// <summary>A dungeon as a dialog.</summary>
public sealed class Floor : PlayerDemo
{
    public override void Build(World world) => UIManager.Instance.ShowWindow<InfiniteBattleDetailPanel>()!.Show(FarmFieldBean.Get("yitai_5")!);
}
