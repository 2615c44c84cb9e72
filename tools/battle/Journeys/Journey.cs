using K7.GameMap;
using RV58.Roguelike;

namespace BattleTool;

/// <summary>A journey that nobody watches. What its events say is skipped, their choices are made by the dice.</summary>
internal sealed class Journey : IRoguelikeRun, IDisposable
{
    private const string Scripts = "Assets/BuildSource/lua/";

    private readonly string content;
    private readonly ScriptEnvironment scripts;

    static Journey() => ScriptBridges.Add(typeof(JourneyScripts));

    public Journey(string content, RecordBean record, int seed)
    {
        (this.content, Record, Rounds, Dice) = (content, record, [.. record.roundInfos!], new Random(seed));
        var health = (int)((PlayerUpgrade.GetSoulRateByLevel(PlayerLevel) / 100 + 1) * int.Parse(record.defaulthp!, CultureInfo.InvariantCulture));
        Run = new() { CurRecordKey = record.key, Round = 1, CurHealth = health, MaxHealth = health };
        JourneyScripts.Current = this;
        scripts = new();
        scripts.Run($"LuaBridge, RoguelikeLogicLua = JourneyScripts, JourneyScripts math.randomseed({seed})");
        Play("main");
    }

    public FakeRoguelikeRuntimeData Run { get; private set; }
    public RecordBean Record { get; }

    /// <summary>What players have in the valley when the main road has led them here: about a level for three floors.</summary>
    public int PlayerLevel => 4 + int.Parse(InfiniteAreaBean.GetFloor(Record.condition!)!.Id!, CultureInfo.InvariantCulture) / 3;

    public RoguelikeRoundInfo[] Rounds { get; }
    public Random Dice { get; }

    /// <summary>Fights where a script says, and tells whether it was won.</summary>
    public Func<string, bool> Battle { get; set; } = static _ => true;

    public List<string> News { get; } = [];
    public List<string> Complaints { get; } = [];

    /// <summary>Plays a function of a script.</summary>
    /// <exception cref="ScriptError">Names the event, the file and the line.</exception>
    public void Tell(FakeRoguelikeEventInstance placed, string file, string function)
    {
        JourneyScripts.Current = this;
        scripts.SetTable("args", new Dictionary<string, object> { ["roguelikeRT"] = Run, ["event"] = placed });
        try
        {
            Play("roguelike/" + file, $"util.coroutine_call({function})()");
        }
        catch (ScriptError e)
        {
            throw new ScriptError($"event {placed.CurEventKey}: {e.Message}", e.Trace, e);
        }
    }

    /// <summary>Saves it and goes on with what was saved. False when that isn't the same.</summary>
    public bool Reload()
    {
        var saved = KXJsonFacade.ToJson(Run);
        Run = KXJsonFacade.FromJson<FakeRoguelikeRuntimeData>(saved)!;
        return KXJsonFacade.ToJson(Run) == saved;
    }

    public void Announce(string text) => News.Add(text);
    public void Complain(string text) => Complaints.Add(text);

    public void Dispose() => scripts.Dispose();

    private void Play(string script, string then = "") =>
        scripts.Run($"{File.ReadAllText(Path.Combine(content, Scripts, script + ".lua"))}\n{then}", $"{script}.lua");
}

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
    public static string? GetHeroName(string key) => Hero.GetHero(key)?.showname;

    public static void Select(string? roleKey, string content, LuaTable options, Action<int>? callback) =>
        callback?.Invoke(Current.Dice.Next(ScriptEnvironment.ToStrList(options)!.Count));

    public static void RunBattle(string battleInfo, Action<bool>? callback) => callback?.Invoke(Current.Battle(battleInfo));
    public static void RecoverHp(int hp) => Current.Run.CurHealth += hp;
    public static void AddMoney(int money) => Current.Run.CurMoney += money;
    public static bool Happens(int percent) => Current.Judge_Probability(percent / 100f);
    public static RoguelikeTreasureBean? GetRandomTreasure(string? tag) => Current.DrawTreasure(tag);
    public static void AddTreasures(string key) => Current.AddTreasure(ConfigTable.Get<RoguelikeTreasureBean>(key) ?? throw new KeyNotFoundException("没有找到宝物" + key));
}
