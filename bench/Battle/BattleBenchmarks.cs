using BattleTool;

/// <summary>
/// A second of a battle between two teams of four. At most 2 ms and 1 MB: a server fights it 500 times as fast as players do.
/// Eight at once take the time of one, as far as there are processors; 1.3 times that much at most.
/// </summary>
[MemoryDiagnoser, InProcess]
public class BattleBenchmarks
{
    private const int Seconds = 40;
    private const int Several = 8;

    static BattleBenchmarks()
    {
        PlatformImpl.UseHost(new KXFrameWork.ConfigTable.Rows.ToolHost(verbose: false, goesOn: true));
        Solo<IDefaultProtobufBooster>.Bind(new DefaultProtoBufBoost_AutoGen());
        GameContent.Load();
    }

    [Benchmark(Baseline = true, OperationsPerInvoke = Seconds)]
    public void Unwatched() => Fight(watched: false);

    /// <summary>With all calls to a screen.</summary>
    [Benchmark(OperationsPerInvoke = Seconds)]
    public void Watched() => Fight(watched: true);

    [Benchmark(OperationsPerInvoke = Seconds)]
    public void EightAtOnce() => Parallel.For(0, Several, new() { MaxDegreeOfParallelism = Several }, _ => Fight(watched: false));

    private static void Fight(bool watched)
    {
        var battle = new BattleRunner(
            GameContent.Field,
            Team(0, "shi_pan", "wen_sheng", "mo_zhezhi", "qi_ye"), Team(1, "yan_zhu", "pei_jiujin", "lu_xiaoman", "ji_hanyan"),
            "BattlePvp", null, seed: 1, watched);
        battle.Run(Seconds);
        if (battle.Task.IsStoped)
            throw new InvalidOperationException("The battle is too short to measure.");
    }

    private static ClientTeamInfo Team(int id, params string[] heroes) => new()
    {
        TeamId = id,
        IsAI = true,
        TeamLevel = 10,
        Roles = [.. heroes.Select(hero => new ClientRoleInfo(hero, 10))],
        Cards = [.. new[] { "huichun", "tongchou", "polu", "gunshi" }.Select(card => new ClientCardInfo(card, 10))],
    };
}
