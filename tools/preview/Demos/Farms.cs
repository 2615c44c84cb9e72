using Engine;
using K7.ServerAPI;
using QinglanValley;
using RV58.Bean;

namespace Preview.Demos;

/// <summary>All dungeons, of which a new player may enter few.</summary>
public sealed class Farms : PlayerDemo
{
    public override void Build(World world)
    {
        world.Complete(GameHostApiCtrl.Current!.SetKeyValues("hint_farm", "1"));
        UIManager.Instance.ShowWindow<FarmListPanel>()!.ShowFarmsByType(FarmType.Equip, "");
    }
}
