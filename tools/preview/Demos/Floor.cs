using Engine;
using QinglanValley;
using RV58.Bean;

namespace Preview.Demos;

/// <summary>A dungeon as a dialog. Needs --player.</summary>
public sealed class Floor : Demo
{
    public override void Build(World world) => UIManager.Instance.ShowWindow<InfiniteBattleDetailPanel>()!.Show(FarmFieldBean.Get("yitai_5")!);
}
