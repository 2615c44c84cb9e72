using QinglanValley;

namespace RV58.Roguelike;

/// <summary>The player's journey: played here, kept by the game host from round to round, and settled by it in the end.</summary>
public sealed partial class RoguelikeLogic : KXSingleton<RoguelikeLogic>, IRoguelikeRun
{
    public FakeRoguelikeRuntimeData _roguelikeRuntimeData = new();

    /// <summary>The rounds of the journey's record.</summary>
    public RoguelikeRoundInfo[] _allRouguelikeEvents = [];

    private Action? _finishCallback;

    /// <summary>New ones for each round. Who closes the game in the middle of it finds the same goods and the same luck.</summary>
    private Random? dice;

    /// <summary>Settled: whatever is still under way changes nothing any more.</summary>
    private bool isOver;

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
}
