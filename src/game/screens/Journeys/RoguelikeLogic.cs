using QinglanValley;
using Scripts.GUI.Logic;
using ZiruZudidu;

namespace RV58.Roguelike;

/// <summary>The player's journey: played here, kept by the game host from round to round, and settled by it in the end.</summary>
public sealed class RoguelikeLogic : KXSingleton<RoguelikeLogic>, IRoguelikeRun
{
    private const string FilmFolder = "Assets/ZiruZudidu/19Z测试剧本/", Film = "19z测试剧本";
    private const string GraphFolder = "Assets/BuildSource/EventsGraph/AVG/玉尺之章/";

    public FakeRoguelikeRuntimeData _roguelikeRuntimeData = new();

    /// <summary>The rounds of the journey's record.</summary>
    public RoguelikeRoundInfo[] _allRouguelikeEvents = [];

    private Action? _finishCallback;

    /// <summary>New ones for each round. Who closes the game in the middle of it finds the same goods and the same luck.</summary>
    private Random? dice;

    /// <summary>Settled: whatever is still under way changes nothing any more.</summary>
    private bool isOver;

    /// <summary>The event that the player chose last.</summary>
    private RoguelikeEventBean? playing;

    /// <summary>What journeys have brought the player so far, and which one he is on.</summary>
    public static RoguelikeRuntimeData Data => GameData.RoguelikeData;

    FakeRoguelikeRuntimeData IRoguelikeRun.Run => _roguelikeRuntimeData;
    RoguelikeRoundInfo[] IRoguelikeRun.Rounds => _allRouguelikeEvents;
    Random? IRoguelikeRun.Dice => dice;

    private static GameHostApi Api => GameHostApiCtrl.Current ?? throw new InvalidOperationException("Nobody is logged in");
    private static GameData GameData => Api.Root!;

    /// <summary>Goes on with the journey that the player is on, if there is one.</summary>
    public void InitGame()
    {
        if (Data.CurrentRecordKey is { Length: > 0 } record)
            Init(record);
    }

    public void Init(string recordKey)
    {
        _roguelikeRuntimeData = FakeRoguelikeRuntimeData.Init(recordKey, GameData) ?? throw new KeyNotFoundException($"没有行侠{recordKey}");
        _allRouguelikeEvents = ConfigTable.Get<RecordBean>(recordKey)?.roundInfos ?? [];
        // Whoever logs out in the middle of an event leaves its script without an end.
        (isOver, IsTelling) = (false, false);
    }

    /// <summary>Sets out. A journey of this record that was begun before goes on instead, and the rest isn't used.</summary>
    /// <param name="gameCards">Who and what comes along, and how good they are.</param>
    public void Start(string recordKey, IEnumerable<KeyValuePair<string, int>> gameCards, IEnumerable<RoguelikeEnhancement> enhancements)
    {
        Init(recordKey);
        if (FakeRoguelikeRuntimeData.IsDataExist(recordKey, GameData))
        {
            this.LeaveLostCards();
            // Rounds and events may have gone with a mod, or with an update of the game.
            _roguelikeRuntimeData.Round = Math.Min(_roguelikeRuntimeData.Round, this.GetMaxRound());
            if (!this.GetMapEvents().Exists(static left => ConfigTable.Get<RoguelikeEventBean>(left.CurEventKey!) is not null))
                this.RefreshEvents();
            return;
        }
        this.SetOut(recordKey, gameCards, enhancements);
        SaveGame();
    }

    /// <param name="callback">The player has seen how it ended.</param>
    public void SetFinishCallback(Action? callback) => _finishCallback = callback;

    public void SaveGame() => UITools.BlockUIConnectTask(PauseGame);

    /// <summary>Ends when the game host has it.</summary>
    public Task PauseGame() =>
        isOver ? Task.CompletedTask : Api.SaveRoguelikeRuntimeData(_roguelikeRuntimeData.CurRecordKey!, KXJsonFacade.ToJson(_roguelikeRuntimeData));

    /// <summary>The game host settles the journey, and the player sees what it has brought.</summary>
    /// <param name="type">One of <see cref="RoguelikeFinishType"/>.</param>
    public Task SettleGame(int round, int type) => ShowRewards(Settle(round, type));

    public void RunSettleGame(int round, int type) => UITools.BlockUIConnectTask(() => SettleGame(round, type));

    /// <summary>0 when the player is on no journey, 1 when he is on this one, 2 when he is on another.</summary>
    public static int IsRoguelikePlaying(string recordKey) => Data.CurrentRecordKey is not { Length: > 0 } current ? 0 : current == recordKey ? 1 : 2;

    /// <summary>What the player has learned on journeys of this record, to spend on enhancements.</summary>
    public static int GetPointsCount(string recordKey) => GameData.GetItemCount(recordKey + "成就点");

    void IRoguelikeRun.Announce(string text) => UITools.DisplayPopInfo(text, PopKind.Success);

    void IRoguelikeRun.Complain(string text)
    {
        UITools.DisplayPopInfo(text);
        Mini.Error(text);
    }

    private Task<List<BonusDTO>> Settle(int round, int type)
    {
        isOver = true;
        return Api.RoguelikeFinish(Data.CurrentRecordKey, round, _roguelikeRuntimeData.GameScore, type);
    }

    private static async Task ShowRewards(Task<List<BonusDTO>> settled)
    {
        var rewards = await settled;
        if (rewards.Count > 0)
            UITools.ShowBonusPanel(BonusHelper.ConvertToShowInfoList(rewards), null);
    }

    private void End(Task<List<BonusDTO>> rewards, string title)
    {
        UIManager.Instance.ShowWindow<RoguelikeResultPanel>()?.Show(_finishCallback, title);
        // Over it: after a lost fight they are known at once.
        UITools.BlockUIConnectTask(() => ShowRewards(rewards));
    }

    // What happens when the player chooses an event.

    /// <summary>The script of an event runs, or waits for the player.</summary>
    public bool IsTelling { get; private set; }

    /// <summary>
    /// Plays an event with all that follows from it. Ends when the player may choose the next one, also when something has failed.
    /// </summary>
    /// <param name="callback">The event is over and the journey goes on.</param>
    public async Task ExcuteEvent(FakeRoguelikeEventInstance eventI, Action callback)
    {
        dice = new(unchecked(_roguelikeRuntimeData.Seed + _roguelikeRuntimeData.Round));
        var row = playing = ConfigTable.Get<RoguelikeEventBean>(eventI.CurEventKey!) ?? throw new KeyNotFoundException("不存在的事件:" + eventI.CurEventKey);
        var isDone = _roguelikeRuntimeData.WonEvent == eventI.CurEventKey || await Play(eventI, row);
        if (isDone && !isOver)
            await EventEndCallback(eventI, () => GoOn(callback));
    }

    /// <summary>The player gets what the event brings, and the round is over.</summary>
    public async Task EventEndCallback(FakeRoguelikeEventInstance eventI, Action next)
    {
        // After the last round nobody could use it any more.
        if (this.GetCurRound() < this.GetMaxRound() && ConfigTable.Get<RoguelikeEventBean>(eventI.CurEventKey!)?.bonus is { Length: > 0 } bonus)
        {
            // He chooses by what he sees beside the offer.
            UIManager.Instance.GetWindow<RoguelikeMainPanel>()?.ShowTeam();
            var parts = bonus.Split(',');
            if (!await ShowSelectBonusPanel(RunText.Int(parts[0]), parts.Length > 1 ? parts[1] : ""))
                return;
        }
        this.UpdateRoguelikeData(eventI);
        next();
    }

    /// <summary>Lets the player choose one of some things, if there are any.</summary>
    /// <param name="condition">What the tags of the things contain.</param>
    /// <returns>False when he left the game instead.</returns>
    public static Task<bool> ShowSelectBonusPanel(int count, string condition) =>
        Until<RoguelikeSelectPanel>((panel, chosen) => panel.Show(count, condition, _ => chosen()));

    /// <param name="kind">What the shop deals in.</param>
    /// <returns>False when the player left the game instead of the shop.</returns>
    public static Task<bool> ShowShopPanel(string kind) => Until<RoguelikeShopPanel>((shop, left) => shop.ShowGoods(kind, left, Instance.playing?.showname));

    /// <summary>A battle with the journey's team. Who loses it has ended his journey.</summary>
    /// <param name="battleInfo">"battle:daofei:2": where, and the score for a victory.</param>
    /// <returns>Whether it was won; null when it couldn't begin.</returns>
    public Task<bool?> BattleEvent(string battleInfo)
    {
        var over = new TaskCompletionSource<bool?>();
        var parts = battleInfo.Split(':');
        var score = parts.Length > 2 ? RunText.Int(parts[2]) : 1;
        Task<List<BonusDTO>>? rewards = null;
        var order = BattleWarp.CreateRogueBattle(
            this.CreateTeam(GameData.Level), new() { TeamId = 1, IsAI = true }, parts[1], this.BattleParameters,
            (isWin, _) =>
            {
                if (!isWin)
                    End(rewards!, "可惜尚未通关，大侠再接再厉");
                over.SetResult(isWin);
            });
        order.Decided = (isWin, result) =>
        {
            if (!isWin)
            {
                rewards = Settle(_roguelikeRuntimeData.Round - 1, RoguelikeFinishType.Lose);
                return;
            }
            this.Win(result, score);
            // After a fight in the middle of a story, the story would go on.
            if (playing is null || battleInfo != (string.IsNullOrEmpty(playing.script2) ? playing.script : playing.script2))
                return;
            _roguelikeRuntimeData.WonEvent = playing.key;
            PauseGame().CatchAndLog();
        };
        order.CalledOff = () => over.SetResult(null);
        GameEventManager.Instance.Send(ClientEventID.BattleStart, order);
        return over.Task;
    }

    public static Task<bool> DoGraph(string name) => PlayFilm(GraphFolder + (name.Length == 0 ? "测试" : name) + ".asset");

    public static Task<bool> DoFilmGraph() => PlayFilm($"{FilmFolder}{Film}.asset");

    /// <summary>Windows hide meanwhile; those that were seen come back, whatever happens.</summary>
    /// <returns>False when it was broken off.</returns>
    private static async Task<bool> PlayFilm(string graph)
    {
        var windows = UIManager.Instance.Root.Children.Select(static child => child.Owner).Where(static one => one is { Active: true, Name: not ("Camera" or "EventSystem") }).ToList();
        windows.ForEach(static window => window.Active = false);
        try
        {
            using var cancel = new CancellationTokenSource();
            if (World.Current.Assets.Get<StoryGraph>(graph) is { } film)
                await film.Run(StoryGraph.StoryNodeStartType.OnLoad, cancel);
            return !cancel.IsCancellationRequested;
        }
        finally
        {
            foreach (var window in windows.Where(static window => !window.IsGone()))
                window.Active = true;
        }
    }

    /// <summary>Whether a window was done with before it closed.</summary>
    private static async Task<bool> Until<T>(Action<T, Action> show) where T : UIWindow
    {
        var isDone = false;
        if (UIManager.Instance.ShowWindow<T>() is not { } window)
            return true;
        show(window, () => isDone = true);
        await window.Closed;
        // It says so after it has closed.
        await Frame.Next();
        return isDone;
    }

    /// <summary>False when the event isn't done, so that the player may try it again or choose another.</summary>
    private async Task<bool> Play(FakeRoguelikeEventInstance eventI, RoguelikeEventBean row)
    {
        var script = row.script ?? "";
        switch (script.Split(':'))
        {
            case ["battle", ..]:
                return await BattleEvent(script) == true;
            case ["shop", var kind, ..]:
                return await ShowShopPanel(kind);
            case ["film", ..]:
                if (!await ShowFilm())
                    return false;
                break;
            case ["lua", var function, ..]:
                await Tell("Roguelike_Event", function, eventI);
                break;
            default:
                await Tell(_roguelikeRuntimeData.CurRecordKey!, script, eventI);
                break;
        }
        return isOver || string.IsNullOrEmpty(row.script2) || await BattleEvent(row.script2) == true;
    }

    /// <summary>A script that fails has said why; the journey goes on all the same.</summary>
    private async Task Tell(string file, string function, FakeRoguelikeEventInstance eventI)
    {
        var told = new TaskCompletionSource();
        IsTelling = true;
        if (LuaExecutor.ExecuteLuaFunc("roguelike/" + file, function, () => told.TrySetResult(), new Dictionary<string, object> { ["roguelikeRT"] = _roguelikeRuntimeData, ["event"] = eventI }))
            await told.Task;
        IsTelling = false;
    }

    /// <summary>On a stage of its own. Without the stage there is no film, and the journey goes on.</summary>
    /// <returns>False when the player left the game instead.</returns>
    private static async Task<bool> ShowFilm()
    {
        var scenes = World.Current.Scenes;
        var before = scenes.Active;
        if (await scenes.Load(FilmFolder + StoryGraph.Stage, add: true) is not { } stage)
            return true;
        var isWhole = true;
        try
        {
            scenes.Active = stage;
            isWhole = await DoFilmGraph();
        }
        catch (Exception e)
        {
            EngineConsole.Exception(e);
        }
        if (stage.IsLoaded)
        {
            scenes.Active = before;
            scenes.Close(stage);
        }
        return isWhole;
    }

    private void GoOn(Action callback)
    {
        if (this.IsAtItsEnd)
            End(Settle(_roguelikeRuntimeData.Round, RoguelikeFinishType.Win), "成功通关");
        else
            callback();
    }
}
