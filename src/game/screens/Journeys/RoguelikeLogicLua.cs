using QinglanValley;

namespace RV58.Roguelike;

/// <summary>What the scripts of journeys do to the one that goes on, while they tell one of its events. It is saved when that is over.</summary>
public static class RoguelikeLogicLua
{
    private static RoguelikeLogic Logic =>
        RoguelikeLogic.Instance is { IsTelling: true } journey ? journey : throw new InvalidOperationException("No event of a journey is told now");

    /// <summary>Scripts may ask for it, but only rounds lay out events.</summary>
    public static void AddMapEvent(string key, int pos, int beginRound, int existedRound, int type) { }

    public static void RecoverHp(int hp) => Change(journey => journey._roguelikeRuntimeData.CurHealth += hp);
    public static void AddMoney(int money) => Change(journey => journey._roguelikeRuntimeData.CurMoney += money);

    public static void AddTreasures(string key)
    {
        if (ConfigTable.Get<RoguelikeTreasureBean>(key) is { } treasure)
            Change(journey => journey.AddTreasure(treasure));
        else
            UITools.DisplayPopInfo("没有找到宝物" + key);
    }

    /// <summary>Whether something happens that does so in as many of a hundred cases.</summary>
    public static bool Happens(int percent) => Logic.Judge_Probability(percent / 100f);

    /// <inheritdoc cref="RoguelikePurse.DrawTreasure"/>
    public static RoguelikeTreasureBean? GetRandomTreasure(string? tag) => Logic.DrawTreasure(tag);

    /// <summary>Lets the player choose among these things.</summary>
    /// <param name="callback">Gets the key of the chosen one; empty when there was none to choose.</param>
    public static void ShowBonus(LuaTable options, Action<string>? callback) =>
        UIManager.Instance.ShowWindow<RoguelikeSelectPanel>()?.Show(ScriptEnvironment.ToStrList(options)!, callback);

    /// <param name="callback">Gets whether it was won. A lost one has ended the journey.</param>
    public static void RunBattle(string battleInfo, Action<bool>? callback) => Fight(battleInfo, callback).CatchAndLog();

    /// <summary>The player sees it beside the story that goes on.</summary>
    private static void Change(Action<RoguelikeLogic> change)
    {
        change(Logic);
        UIManager.Instance.GetWindow<RoguelikeMainPanel>()?.ShowTeam();
    }

    private static async Task Fight(string battleInfo, Action<bool>? callback) => callback?.Invoke(await Logic.BattleEvent(battleInfo) == true);
}
