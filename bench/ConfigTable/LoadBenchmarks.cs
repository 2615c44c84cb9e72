using System.Text.Encodings.Web;
using System.Text.Json;
using System.Text.Json.Serialization.Metadata;
using KXFrameWork.ConfigTable.Inner;

namespace ConfigTables.Bench;

/// <summary>
/// What a boot does: 20,000 rows are unpacked, read, bound and sorted, against plain JSON that is only read. Each time
/// there are no rows yet, and no garbage.
/// </summary>
[SimpleJob(invocationCount: 1, warmupCount: 30, iterationCount: 100)]
[MemoryDiagnoser]
public class LoadBenchmarks
{
    private readonly ConfigTableBasic tables = Tables.New();
    private readonly JsonTypeInfo<GameRows> json =
        new RowsJson(new(RowsJson.Default.Options) { Encoder = JavaScriptEncoder.UnsafeRelaxedJsonEscaping }).GameRows;
    private byte[] jsonBytes = [];
    private byte[] packed = [];

    [GlobalSetup]
    public void Write()
    {
        var rows = GameRows.Create();
        jsonBytes = JsonSerializer.SerializeToUtf8Bytes(rows, json);
        var plain = tables.CTProtoBufTools.SerializeBeanList(rows.All, EncodingType.RAW).Rows;
        packed = KXPackToolEx.DeflateZip_EasyDes(plain);
        Console.WriteLine($"{jsonBytes.Length} bytes of JSON, {plain.Length} of rows, {packed.Length} packed");
    }

    [IterationCleanup]
    public void Forget() => tables.Dispose();

    [Benchmark(Baseline = true)]
    public object? ReadJson() => JsonSerializer.Deserialize(jsonBytes, json);

    [Benchmark]
    public LoadStatus Load() => tables.InitSyncCrypted(new MemoryStream(packed), update: false, listVer: true, null);
}
