using Engine;
using QinglanValley;
using RV58.Bean;

namespace Preview.Demos;

/// <summary>All dungeons, of which a new player may enter few.</summary>
public sealed class Farms : PlayerDemo
{
    public override void Build(World world)
    {
        UIManager.Instance.ShowWindow<FarmListPanel>()!.ShowFarmsByType(FarmType.Equip, "");
    }
}
