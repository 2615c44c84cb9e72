using Engine;
using K7.ServerAPI;
using QinglanValley;

namespace Preview;

/// <summary>A player's heroes. He is well off.</summary>
public sealed class Heroes : PlayerDemo
{
    public override void Build(World world)
    {
        var api = GameHostApiCtrl.Current!;
        world.Complete(api.SetDataToMiddleVIP());
        foreach (var set in (string[])["guiyan", "jinghu"])
            world.Complete(api.AddEquipmentForTest(set, 6, 4));
        UIManager.Instance.ShowWindow<RolePanel>()!.ShowRoleInfo("");
    }
}
