/*
 * Answers on the spot what event scripts ask for: talk and music are passed over, choices and
 * chances fall by the journey's dice, and money, health and treasures go to its run. All of it
 * goes to the journey that is current on this thread. A journey puts itself there before its
 * scripts run, so journeys on other threads don't meet.
 */
using K7.GameMap;
using RV58.Roguelike;

namespace BattleTool;

/// <summary>What the scripts of journeys call, for a journey that nobody watches. Each thread plays one at a time.</summary>
public static class JourneyScripts
{
    [ThreadStatic] private static Journey? current;

    internal static Journey Current
    {
        get => current ?? throw new InvalidOperationException("Nobody is on a journey");
        set => current = value;
    }

    public static void Talk(string? roleKey, string content, Action? callback) => callback?.Invoke();
    public static void ShowInfo(string content, Action? callback) => callback?.Invoke();
    public static void PlayMusic(string? file) { }

    /// <summary>
    /// With three options the script gets 0, 1 or 2. Without a callback nothing is drawn, and the
    /// dice stay as they were.
    /// </summary>
    public static void Select(string? roleKey, string content, LuaTable options, Action<int>? callback) =>
        callback?.Invoke(Current.Dice.Next(ScriptEnvironment.ToStrList(options)!.Count));

    public static void RunBattle(string battleInfo, Action<bool>? callback) => callback?.Invoke(Current.Battle(battleInfo));
    public static void RecoverHp(int hp) => Current.Run.CurHealth += hp;
    public static void AddMoney(int money) => Current.Run.CurMoney += money;
    public static bool Happens(int percent) => Current.Judge_Probability(percent / 100f);
    public static RoguelikeTreasureBean? GetRandomTreasure(string? tag) => Current.DrawTreasure(tag);
    public static void AddTreasures(string key) => Current.AddTreasure(ConfigTable.Get<RoguelikeTreasureBean>(key) ?? throw new KeyNotFoundException("没有找到宝物" + key));
}
