namespace K7.BattleSystem;

/// <summary>
/// Fights a battle at once instead of in its time, and always in the same way: the same sides and the same seed give the same
/// fight. For tests, tools and rooms that only want to know who wins.
/// </summary>
public sealed class BattleRunner
{
    private const float PassSeconds = BattleTask.UPDATE_MS / 1000f;

    private readonly PassClock clock = new();
    private int passes;

    /// <param name="field">Null for the one of all ranked matches.</param>
    /// <param name="key">What to fight: "BattlePvp", "BattlePve#zhuyuan" …</param>
    /// <param name="watched">Make the calls to the screen, too.</param>
    public BattleRunner(List<CellInfo>? field, ClientTeamInfo left, ClientTeamInfo right, string key, string? param, int seed, bool watched = false)
    {
        Task = new(seed, clock);
        if (field is null)
            Task.PrepareBattleField();
        else
            Task.Init(field);
        Battle.IsServerOnly = !watched;
        Task.PrepareBattle(left, right);
        Task.SetUp(key, param, false);
        Task.StartBattle();
    }

    public BattleTask Task { get; }

    public BattleInstance Battle => Task.Battle;

    /// <summary>One pass, which takes the same time as when somebody watches. False when the battle is over.</summary>
    public bool Step()
    {
        clock.Pass();
        Task.UpdateTimers(PassSeconds);
        Task.Update(PassSeconds);
        if (++passes % 2 == 0 && !Task.IsStoped)
            Task.BattleSync();
        return !Task.IsStoped;
    }

    /// <summary>The side that wins, or -1 when nobody has won in time.</summary>
    public int Run(float maxSeconds = 600)
    {
        while (passes * PassSeconds < maxSeconds && Step()) { }
        return Task.WinTeamId;
    }

    /// <summary>What is recorded has the time of the battle.</summary>
    private sealed class PassClock : TimeProvider
    {
        private DateTimeOffset now = DateTimeOffset.UnixEpoch;

        public void Pass() => now = now.AddMilliseconds(BattleTask.UPDATE_MS);
        public override DateTimeOffset GetUtcNow() => now;
    }
}
