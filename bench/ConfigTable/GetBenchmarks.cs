/*
 * Times one keyed row lookup through ConfigTable.Get against a FrozenDictionary filled from the
 * same loaded rows.
 */
using System.Collections.Frozen;

namespace ConfigTables.Bench;

/// <summary>One row by its key, against a frozen dictionary that has only the rows of this type.</summary>
[MemoryDiagnoser]
public class GetBenchmarks
{
    private readonly FrozenDictionary<string, Skill> frozen;
    private readonly string[] keys;
    private int next;

    public GetBenchmarks()
    {
        var tables = Tables.New();
        var rows = GameRows.Create();
        tables.InitSyncClear(tables.CTProtoBufTools.SerializeBeanList(rows.All, EncodingType.RAW).Rows, update: false, listVer: true, null);
        frozen = ConfigTable.GetAll<Skill>().ToFrozenDictionary(static one => one.PK);
        // The count of 1024 belongs to the mask 1023: a counter of 1024 reads index 0 again, and
        // the index stays nonnegative after the counter overflows.
        keys = [.. rows.Skills.Take(1024).Select(static one => one.PK)];
    }

    [Benchmark(Baseline = true)]
    public Skill? Frozen() => frozen.GetValueOrDefault(keys[next++ & 1023]);

    [Benchmark]
    public Skill? Get() => ConfigTable.Get<Skill>(keys[next++ & 1023]);
}
