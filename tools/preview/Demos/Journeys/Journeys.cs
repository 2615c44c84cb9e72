using Engine;
using K7.ServerAPI;
using QinglanValley;
using RV58.Roguelike;

namespace Preview.Demos;

/// <summary>All journeys, for somebody who has seen some of them.</summary>
public class Journeys : PlayerDemo
{
    public override void Build(World world)
    {
        var api = GameHostApiCtrl.Current!;
        foreach (var call in (Func<Task>[])[
            () => api.UnlockAllInfiniteTowerForTest(), () => api.UnlockRecord("yuchi"),
            () => api.AddItemForTest("yuchi成就点", 6), () => api.AddKeyPiece(12)])
            world.Complete(call());
        UIManager.Instance.ShowWindow<RecordMainPanel>();
    }
}
