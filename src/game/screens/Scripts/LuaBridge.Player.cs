using Corvane.ResourceManager.Impl;
using QinglanValley;
using Scripts.GUI.Logic;

namespace RV58.GameDemo;

/// <summary>The player: what is remembered of him, his battles and his place among others.</summary>
public static partial class LuaBridge
{
    private const int LastRank = 9999, FullDeck = 4;

    /// <summary>Remembers something for this player, for good. Scripts ask for it by <see cref="GetFlag"/>.</summary>
    public static void SetFlag(string key, string value, Action? callback) =>
        Run(() => UITools.Covered(() => Api.SetKeyValues(GameData.Mark + key, value)), callback);

    /// <summary>Null when no script has remembered anything under this name.</summary>
    public static string? GetFlag(string key) => Data.GetMark(key);

    /// <summary>Lets the player choose the name of his own that stories call him by.</summary>
    /// <param name="info">Stands in the empty field.</param>
    public static void SetZazurarName(string info, Action? callback) => Run(
        async () =>
        {
            string? name = null;
            var window = Open<InputMessagePanel>();
            window.Show(info, text => name = text);
            await window.Closed;
            if (name is not null)
                await Api.SetZazUrarName(name);
        },
        callback);

    public static void AnalyticsEventTrack(string evtKey, string key, string value) =>
        Solo<IAnalytics>.One?.Track(evtKey, new Dictionary<string, object?> { [key] = value });

    public static RoguelikeInfo GetRoguelikeInfo()
    {
        var journeys = ConfigTable.GetAll<RecordBean>().ToList();
        var goals = journeys.SelectMany(static journey => (journey.achievements ?? []).Select(goal => $"{journey.key}_{goal.id}")).ToList();
        var player = Data.RoguelikeData;
        // He may have come further in journeys of a mod that is gone.
        return new(goals.Count(player.Achievement.ContainsKey), goals.Count, journeys.Count(journey => player.UnlockRecord.Contains(journey.key!)), journeys.Count);
    }

    /// <param name="useSelfTeam">With the player's own team; otherwise the level brings one.</param>
    /// <param name="battleWinEvent">The script that goes on after a victory.</param>
    public static void Battle(bool useSelfTeam, string battleId, string battleWinEvent, string battleLoseEvent)
    {
        var team = useSelfTeam ? BattleFactoryServer.GetPlayerClientTeamInfo(Data) : new();
        var order = BattleWarp.CreateCustomBattle(
            team, (int)BattleWarp.Type.PVE, battleId, isWin => LuaExecutor.ExecuteLuaFileSimple(isWin ? battleWinEvent : battleLoseEvent));
        GameEventManager.Instance.Send(ClientEventID.BattleStart, order);
    }

    /// <summary>Looks for an opponent in a ranked match.</summary>
    public static void StartMatch() => BeginMatch(static () =>
    {
        var deck = Data.SelectedRankTeamIndex;
        if (Data.GetDeckRoleCards(deck).Length < FullDeck || Data.GetDeckSkillCards(deck).Length < FullDeck)
        {
            UITools.ShowConfirmBox("卡组不足4张，无法进行论剑！");
            return;
        }
        BattleFactory.CreatePVPBattleForTest();
        Mini.Info("正在匹配中！");
    });

    /// <summary>A ranked match for which both choose their cards in turns.</summary>
    public static void OpenMatchRoom() => BeginMatch(BattleFactory.OpenMatchRoom);

    public static LeitaiPanel? OpenLeitaiPanel() => Show<LeitaiPanel>();
    public static void ShowRankRankingPanel() => Show<RankRankingPanel>();
    public static void ShowRankRecordPanel() => Show<RankRecordPanel>()?.Show(RankRecordType.MyRecord);
    public static void ShowTopRankRecordPanel() => Show<RankRecordPanel>()?.Show(RankRecordType.TopRecord);

    /// <param name="callback">Gets the player's place in the arena, from 1.</param>
    public static void GetLeitaiRank(Action<int>? callback) => Ask(
        async () => Replied(await Api.GetOrCreateLeitaiInfo(), "GetLeitaiRank接口异常") is { } info ? info.Rank + 1 : LastRank, LastRank, callback);

    public static void GetMyRankUser(Action<RankUser?>? callback) =>
        Ask(async () => Replied(await Api.GetOrCreateRankUser(), "GetMyRankUser接口异常"), null, callback);

    /// <param name="callback">Gets the player's place in the ranked matches.</param>
    public static void GetRankRanking(Action<string>? callback) => Ask(() => Api.GetRankRanking(), "", callback);

    private static T? Show<T>() where T : UIWindow => UIManager.Instance.ShowWindow<T>();

    private static void BeginMatch(Action match)
    {
        if (ModFacadeInner.HasOtherBattles)
            UITools.ShowConfirmBox("有MOD改动了战斗，论剑暂不开放。\n移走这样的MOD，重开游戏再来。");
        else
            match();
    }

    private static T? Replied<T>(T? reply, string complaint) where T : class
    {
        if (reply is null)
            EngineConsole.Error(complaint);
        return reply;
    }
}
