using Corvane.ResourceManager.Impl;
using KXFrameWork.Rpc;
using QinglanValley;
using Scripts.GUI.Logic;

namespace RV58.GameDemo;

/// <summary>
/// What scripts do to the game outside its maps. An operation with a callback returns at once, and calls it in every outcome: a script
/// that waits for it goes on even when something failed.
/// </summary>
public static class LuaBridge
{
    private const float MusicFadeSeconds = 0.5f;
    private const int LastRank = 9999, FullDeck = 4;

    private static LoadingPanelUI? _loadingPanelUI;
    private static AVGBackground? _cachedAvgBg;

    private static GameHostApi Api => GameHostApiCtrl.Current ?? throw new InvalidOperationException("Nobody is logged in");
    private static GameData Data => Api.Root ?? throw new InvalidOperationException("The player's data isn't there");

    // Stories.

    /// <summary>Hides the screen, and shows it again.</summary>
    public static void SetBlack(bool isBlack)
    {
        if (isBlack == _loadingPanelUI is { IsDestroyed: false })
        {
            EngineConsole.Error("SetBlack调用顺序错误");
        }
        else if (isBlack)
        {
            _loadingPanelUI = UIManager.Instance.ShowWindow<LoadingPanelUI>();
            if (_loadingPanelUI?.Owner.GetBelow<Label>() is { } text)
                text.Text = "";
        }
        else
        {
            _loadingPanelUI!.Close();
        }
    }

    /// <summary>One line of somebody, or of a narrator.</summary>
    public static void Talk(string? roleKey, string content, Action? callback) =>
        Run(() => CreateDialogUI().ShowDialog(roleKey, content, isLeft: true), callback);

    public static void ShowInfo(string content, Action? callback) => Talk(null, content, callback);

    /// <param name="callback">Gets the place of the answer, from 0; -1 when there was none.</param>
    public static void Select(string? roleKey, string content, LuaTable options, Action<int>? callback)
    {
        var texts = ScriptEnvironment.ToStrList(options)!;
        Ask(() => CreateDialogUI().ShowSelect(roleKey, content, isLeft: true, texts), -1, callback);
    }

    /// <param name="time">Seconds of the game.</param>
    public static void Wait(float time, Action? callback) => Run(async () => await Frame.Wait(time), callback);

    /// <summary>Shows a picture behind the story, or takes it away when it has no name.</summary>
    public static AVGBackground? AvgBg(string? bg, float black)
    {
        var held = _cachedAvgBg;
        _cachedAvgBg = null;
        if (string.IsNullOrEmpty(bg) && held is not null)
        {
            // It is gone already if another script has failed meanwhile.
            held.Alive()?.Close();
            return null;
        }
        _cachedAvgBg = held.Alive() ?? UIManager.Instance.ShowWindow<AVGBackground>();
        _cachedAvgBg?.Show(bg ?? "", black);
        return _cachedAvgBg;
    }

    /// <summary>Null for people who are no heroes.</summary>
    public static string? GetHeroName(string key) => Hero.GetHero(key)?.showname;

    public static void ShowTutorPage(string title, LuaTable table, Action? callback)
    {
        var pages = ScriptEnvironment.ToStrList(table)!;
        Run(() => Open<GameDemoTutorUI>().Show(title, pages), callback);
    }

    public static void DisplayPopinfo(string info) => UITools.DisplayPopInfo(info);

    /// <param name="file">Below the audio folder; empty for silence.</param>
    public static void PlayMusic(string? file)
    {
        if (string.IsNullOrEmpty(file))
            AudioManager.Instance?.StopBGM(MusicFadeSeconds);
        else
            AudioManager.Instance?.PlayBGM(file, MusicFadeSeconds);
    }

    /// <inheritdoc cref="PlayMusic"/>
    public static void PlaySound(string file) => AudioManager.Instance?.PlayEffect(file);

    /// <summary>The script that would have shown the screen again has broken off.</summary>
    /// <param name="isStoryTold">By another script, which keeps its picture and its lines.</param>
    internal static void GiveScreenBack(bool isStoryTold)
    {
        _loadingPanelUI.Alive()?.Close();
        if (isStoryTold)
            return;
        _cachedAvgBg.Alive()?.Close();
        UIManager.Instance.GetWindow<SimpleDialogUI>()?.Close();
    }

    private static SimpleDialogUI CreateDialogUI() => Open<SimpleDialogUI>();

    private static T Open<T>() where T : UIWindow =>
        UIManager.Instance.ShowWindow<T>() ?? throw new InvalidOperationException($"{typeof(T).Name} can't be opened");

    private static void Run(Func<Task> work, Action? callback) => Ask(
        async () =>
        {
            await work();
            return true;
        },
        false,
        _ => callback?.Invoke());

    /// <param name="failed">What the script gets when the work fails.</param>
    private static void Ask<T>(Func<Task<T>> work, T failed, Action<T>? callback)
    {
        Go().Forget();

        async Task Go()
        {
            var answer = failed;
            var player = GameHostApiCtrl.Current;
            try
            {
                answer = await work();
            }
            catch (RpcExceptionClient e) when (player != GameHostApiCtrl.Current)
            {
                EngineConsole.Info($"He has logged out: {e.Message}");
            }
            catch (Exception e)
            {
                EngineConsole.Exception(e);
            }
            callback?.Invoke(answer);
        }
    }

    // The player: what is remembered of him, his battles and his place among others.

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

/// <summary>How far the player is with the journeys.</summary>
public sealed record RoguelikeInfo(int AchieveCount, int AchieveTotal, int UnlockCount, int RougelikeTotal);
