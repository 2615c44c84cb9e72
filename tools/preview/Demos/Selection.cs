using K7.ServerAPI;
using QinglanValley;
using Engine;

namespace Preview.Demos;

/// <summary>A player with many pieces chooses one.</summary>
public sealed class Selection : PlayerDemo
{
    public override void Build(World world)
    {
        var api = GameHostApiCtrl.Current!;
        foreach (var star in (int[])[2, 3, 4, 5])
            foreach (var set in (string[])["guiyan", "jinghu", "tingyu"])
                world.Complete(api.AddEquipmentForTest(set, 3, star));
        UITools.ShowSelect(api.Root!.Equipments, _ => { });
        world.Scenes.All<EquipmentItemUI>()[0].m_Button.Click();
    }
}
