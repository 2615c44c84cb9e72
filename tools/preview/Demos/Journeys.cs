using Engine;
using K7.GameMap;
using K7.ServerAPI;
using KXFrameWork.ConfigTable;
using QinglanValley;
using RV58.Bean;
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

/// <summary>A journey that could be opened.</summary>
public sealed class JourneyLocked : Journeys
{
    public override void Build(World world)
    {
        base.Build(world);
        UIManager.Instance.GetWindow<RecordMainPanel>()!.m_RecordContent.Children[2].Owner.Get<Toggle>()!.IsOn = true;
    }
}

/// <summary>The skills that can go along on a journey.</summary>
public sealed class JourneyCards : Journeys
{
    public override void Build(World world)
    {
        base.Build(world);
        var records = UIManager.Instance.GetWindow<RecordMainPanel>()!;
        records.m_EnhancementContent.Children[0].Owner.Get<Button>()!.Click();
        records.m_EnhancementContent.Children[3].Owner.Get<Button>()!.Click();
        for (var place = 0; place < 2; place++)
        {
            (place == 0 ? records.m_CustomeCard1 : records.m_CustomeCard2).Get<Button>()!.Click();
            if (place == 0)
                records.m_SelectCardContent.Children[0].Owner.Get<Button>()!.Click();
        }
    }
}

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

/// <summary>The formation of a journey.</summary>
public sealed class JourneyDeck : JourneyMap
{
    protected override void Open() => UIManager.Instance.GetWindow<RoguelikeMainPanel>()!.OnTeamBtnClick();
}

/// <summary>All cards of a journey.</summary>
public sealed class JourneyBag : JourneyMap
{
    protected override void Open() => UIManager.Instance.ShowWindow<RoguelikeBagPanel>();
}

/// <summary>A hero of a journey.</summary>
public sealed class JourneyHero : JourneyMap
{
    protected override void Open() => UITools.ShowRoguelikeRoleInfo("mo_zhezhiPVE");
}

/// <summary>A journey's first event.</summary>
public sealed class JourneyTalk : JourneyMap
{
    protected override void Open() => _ = Journey.ExcuteEvent(new("jieban", 5, 4, 3, 0), static () => { });
}

/// <summary>The stage in the fog, as an event of a journey; best with <c>--over MainScene</c>.</summary>
public sealed class JourneyFilm : JourneyMap
{
    protected override void Open()
    {
        LuaExecutor.Reset();
        World.Current.Assets.Get<SceneObject>("Assets/BuildSource/Prefabs/Audio.prefab")!.Instantiate();
        _ = Journey.ExcuteEvent(new("yewu", 5, 4, 3, 0), static () => { });
    }
}

/// <summary>The pedlar on a journey.</summary>
public sealed class JourneyShop : JourneyMap
{
    protected override void Open() => UIManager.Instance.ShowWindow<RoguelikeShopPanel>()!.ShowGoods("all", null);
}

/// <summary>The reward of an event on a journey.</summary>
public sealed class JourneyReward : JourneyMap
{
    protected override void Open() => UIManager.Instance.ShowWindow<RoguelikeSelectPanel>()!.Show(3, "skillCards", null);
}

/// <summary>The spoils of an event on a journey.</summary>
public sealed class JourneySpoils : JourneyMap
{
    protected override void Open() => UIManager.Instance.ShowWindow<SelectBonusPanel>()!.Show(3, "common", null);
}

/// <summary>The end of a journey.</summary>
public sealed class JourneyEnd : JourneyMap
{
    protected override void Open() => UIManager.Instance.ShowWindow<RoguelikeResultPanel>()!.Show(null, "成功通关");
}
