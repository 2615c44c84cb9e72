using Engine;
using K7.ServerAPI;
using KXFrameWork.ConfigTable;
using QinglanValley;
using RV58.Bean;
using RV58.Roguelike;

namespace Preview.Demos;

/// <summary>A journey in its third round.</summary>
public class JourneyMap : PlayerDemo
{
    protected static RoguelikeLogic Journey => RoguelikeLogic.Instance;

    public override void Build(World world)
    {
        var api = GameHostApiCtrl.Current!;
        foreach (var call in (Func<Task>[])[() => api.UnlockAllInfiniteTowerForTest(), () => api.UnlockRecord("yuchi")])
            world.Complete(call());
        var records = UIManager.Instance.ShowWindow<RecordMainPanel>()!;
        records.m_PlayButton.Click();
        var run = Journey._roguelikeRuntimeData;
        run.Round = 4;
        foreach (var treasure in (string[])["hulu", "yupei", "lupan", "gouling", "chahu", "ditu"])
            Journey.AddTreasure(ConfigTable.Get<RoguelikeTreasureBean>(treasure)!);
        foreach (var hero in (string[])["mo_zhezhiPVE", "wen_shengPVE", "qi_yePVE", "shi_panPVE", "lu_xiaomanPVE"])
            Journey.AddRoleCard(hero, 10);
        Journey.AddCard("gunshiPVE", 10);
        run.RoleCardHp["wen_shengPVE"] = 3000;
        run.CurHealth = 41500;
        Journey.RefreshEvents();
        var map = UIManager.Instance.GetWindow<RoguelikeMainPanel>()!;
        map.Refresh();
        Open();
    }

    /// <summary>What lies over the map.</summary>
    protected virtual void Open() { }
}
