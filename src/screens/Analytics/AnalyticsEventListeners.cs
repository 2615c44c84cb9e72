using Properties = System.Collections.Generic.Dictionary<string, object?>;

namespace QinglanValley;

/// <summary>Tells <see cref="IAnalytics"/> and the video platform what players do, as the event bus hears it.</summary>
public static class AnalyticsEventListeners
{
    private const int FarmDungeon = 1;

    /// <summary>Once: a second time everything is told twice.</summary>
    public static void RegisterEvent()
    {
        LoginLogic.LoggedIn += Login;
        LoginLogic.GameStarted += TrackStep;
        Booter.HotPatchingUI.GameStarted += TrackStep;

        var events = GameEventManager.Instance;
        events.AddEventListener<string, string>(ClientEventID.OnClickButton, static (button, value) =>
            Track(AnalyticsEventID.on_click_button, new() { ["button_key"] = button, ["button_value"] = value }));
        events.AddEventListener<string>(ClientEventID.OnPanelShow, static panel => Track(AnalyticsEventID.on_panel_show, new() { ["PanelName"] = panel }));

        events.AddEventListener<string>(ClientEventID.TryLogin, static account => Track("TryLogin", new() { ["Account"] = account }));
        events.AddEventListener<string>(ClientEventID.TryLogout, static account => Track("TryLogout", new() { ["Account"] = account }));
        events.AddEventListener<string>(ClientEventID.TryRegister, static account =>
        {
            Track("TryRegister", new() { ["Account"] = account });
            VeloraEventManager.Instance.Register("account", isSuccess: true);
        });
        events.AddEventListener<int>(ClientEventID.OnPlayerLevelUp, static level => VeloraEventManager.Instance.LevelUp(level));

        events.AddEventListener<string>(ClientEventID.OnStartFarmBattle, static dungeon =>
            TrackBattle(AnalyticsEventID.dungeon_fight, new() { ["dungeon_id"] = dungeon, ["dungeon_type"] = FarmDungeon }));
        events.AddEventListener<string>(ClientEventID.OnStartInfiniteTowerBattle, static floor =>
            TrackBattle(AnalyticsEventID.infinite_tower_fight, new() { ["floor_id"] = floor }));
        events.AddEventListener<string, int>(ClientEventID.OnStartLeitaiBattle, static (rival, type) =>
            TrackBattle(AnalyticsEventID.leitai_fight, new() { ["rival_uid"] = rival, ["type"] = type }));
        events.AddEventListener<string, ClientTeamInfo>(ClientEventID.OnStartRankBattle, static (rival, team) =>
            TrackBattle(AnalyticsEventID.rank_fight, new() { ["rival_uid"] = rival, ["final_team"] = Json(team) }));

        events.AddEventListener<string, bool, ClientTeamInfo, List<BonusDTO>>(ClientEventID.OnFarmBattleFinish, static (dungeon, isWin, team, bonus) =>
            TrackBattle(AnalyticsEventID.dungeon_finish, new() { ["dungeon_id"] = dungeon, ["isWin"] = isWin, ["final_team"] = Json(team) }, bonus));
        events.AddEventListener<string, bool, ClientTeamInfo, List<BonusDTO>>(ClientEventID.OnInfiniteTowerBattleFinish, static (floor, isWin, team, bonus) =>
            TrackBattle(AnalyticsEventID.infinite_tower_finish, new() { ["floor_id"] = floor, ["isWin"] = isWin, ["final_team"] = Json(team) }, bonus));
        events.AddEventListener<string, bool, int>(ClientEventID.OnLeitaiBattleFinish, static (rival, isWin, type) =>
            TrackBattle(AnalyticsEventID.leitai_finish, new() { ["rival_uid"] = rival, ["isWin"] = isWin, ["type"] = type }));
        events.AddEventListener<string, bool, ClientTeamInfo, ClientTeamInfo>(ClientEventID.OnRankBattleFinish, static (rival, isWin, team, rivalTeam) => TrackBattle(
            AnalyticsEventID.rank_finish,
            new() { ["rival_uid"] = rival, ["isWin"] = isWin, ["final_team"] = Json(team), ["rival_final_team"] = Json(rivalTeam) }));
    }

    /// <summary>Does nothing: the listeners stay as long as the game runs.</summary>
    public static void UnRegisterEvent() { }

    public static void Login(int uid) => Solo<IAnalytics>.One?.Login(uid.ToString(CultureInfo.InvariantCulture));

    public static void Logout() => Solo<IAnalytics>.One?.Logout();

    /// <summary>How far a start came.</summary>
    private static void TrackStep(string step) => Track("game_start", new() { ["game_start_id"] = step });

    private static void Track(string name, Properties properties) => Solo<IAnalytics>.One?.Track(name, properties);

    private static void TrackBattle(string name, Properties properties, List<BonusDTO>? bonus = null)
    {
        if (bonus is { Count: > 0 })
            properties["bonus"] = Json(bonus);
        AddPublicProperty(properties);
        Track(name, properties);
    }

    private static void AddPublicProperty(Properties properties)
    {
        properties.TryAdd("user_name", LoginLogic.UserName);
        properties.TryAdd("role_name", GameHostApiCtrl.Current?.Root?.Name);
    }

    private static string? Json(object value) => KXJsonFacade.ToJson(value);
}
