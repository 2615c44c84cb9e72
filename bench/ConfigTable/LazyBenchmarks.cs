/*
 * Writes one V4 file from generated rows, then times opening it and taking either the whole list
 * or one row, with a new rows object in each call.
 */
using MLib.Files;

namespace ConfigTables.Bench;

/// <summary>A V4 file of 20,000 rows: how long the first row takes, and how long all do.</summary>
[MemoryDiagnoser]
public class LazyBenchmarks
{
    private readonly string folder = Directory.CreateTempSubdirectory("tables").FullName;
    private readonly CTProtoBufTools tools = Tables.New().CTProtoBufTools;

    private string File => folder.Sub("v4");

    [GlobalSetup]
    public void Write()
    {
        var v2 = tools.SerializeBeanList(GameRows.Create().All, folder.Sub("v2"), EncodingType.RAW);
        // The upgrade takes the result of the V2 serialization, so that step has to come first.
        tools.UpgradeBeanListToV4(v2, File, useStrLib: true, EncodingType.RAW, null);
    }

    /// <summary>
    /// The v2, v4 and map paths lie below this folder, so one recursive delete covers them.
    /// </summary>
    [GlobalCleanup]
    public void Delete() => Directory.Delete(folder, recursive: true);

    [Benchmark(Baseline = true)]
    public int LoadAll()
    {
        using var rows = tools.LoadBeanListV4Silent(File, folder.Sub("map"), false, false);
        return rows.ToBeanListDevOnly().Count;
    }

    [Benchmark]
    public BaseBean? FirstRow()
    {
        using var rows = tools.LoadBeanListV4Silent(File, folder.Sub("map"), false, false);
        return rows.Get(typeof(Skill), "skill_1");
    }
}
