using Engine;
using K7.ServerAPI;
using QinglanValley;

namespace Preview.Demos;

/// <summary>Equipment of somebody who has much of it, while a piece is being upgraded.</summary>
public sealed class Pieces : PlayerDemo
{
    public override void Build(World world)
    {
        world.Complete(Fill());
        var panel = UIManager.Instance.ShowWindow<EquipmentPanel>()!;
        panel.m_UpgradeButton.Click();
        panel.m_AutoSelectButton.Click();
    }

    private static async Task Fill()
    {
        var api = GameHostApiCtrl.Current!;
        await api.TestAddMoney();
        foreach (var set in (string[])["guiyan", "jinghu", "tingyu", "liaoyuan", "lianbi", "zhugu"])
            for (var star = 2; star <= 5; star++)
                await api.AddEquipmentForTest(set, 4, star);
        var data = api.Root!;
        foreach (var (piece, hero) in data.Equipments.DistinctBy(piece => piece.Data!.Type).Zip(data.Heroes))
            await api.EquipEquipment(piece.UUID!, hero.Key);
        UnseenPieces.Equipment().Update(data.Equipments.Select(piece => piece.UUID), uuid => uuid[0] == 'a');
    }
}
