/*
 * Measures how fast a list of 50,000 rows is read, written and cloned by two models of one
 * serializer, against System.Text.Json as the baseline. The setup runs for each value of Texts: it
 * registers Row with one model only, gives both models the same text settings and then writes the
 * bytes that the read benchmarks take. The write benchmarks share one stream, which each of them
 * empties first.
 */
using System.Text.Encodings.Web;
using System.Text.Json;
using System.Text.Json.Serialization.Metadata;

namespace Serialization.Bench;

/// <summary>
/// 50,000 rows of a config table against the platform's JSON with generated code. Their texts are UTF-8, 16-bit units
/// (RAW), or as tables are stored: 16-bit units, and repeated ones as their places in a list (Listed).
/// </summary>
[MemoryDiagnoser]
public class RowBenchmarks
{
    private readonly List<Row> rows = Row.Create(50_000);
    private readonly RuntimeTypeModel boosted = TypeModel.Create("boosted");
    private readonly RuntimeTypeModel reflected = TypeModel.Create("reflected");
    private readonly JsonTypeInfo<List<Row>> json =
        new RowJson(new() { Encoder = JavaScriptEncoder.UnsafeRelaxedJsonEscaping }).ListRow;
    /// <summary>
    /// Reserves 64 &lt;&lt; 20 = 67,108,864 bytes, so that output up to this size is measured
    /// without the stream growing its buffer.
    /// </summary>
    private readonly MemoryStream output = new(64 << 20);
    private byte[] jsonBytes = [];
    private byte[] bytes = [];

    [Params("UTF8", "RAW", "Listed")] public string Texts = "";

    [GlobalSetup]
    public void Write()
    {
        Solo<IKXArrayPoolSharedCreator, KXArrayPoolSharedCreator>.Bind();
        Row.Register(boosted.Booster);
        foreach (var status in new[] { boosted.RunStatus, reflected.RunStatus })
        {
            if (Texts != "UTF8")
                status.TryUseRawStringEncoding();
            // "Listed" has passed the check above too, so it uses raw strings as well as the list.
            // Only texts that occur more than once get in: a, b, a gives a list with just a.
            if (Texts == "Listed")
                status.CurrentInternLib = new([.. rows.SelectMany(static row => row.Texts).CountBy(static text => text)
                    .Where(static one => one.Value > 1).Select(static one => one.Key)], deserOnly: false);
        }
        jsonBytes = JsonSerializer.SerializeToUtf8Bytes(rows, json);
        // Leaves the message in output for the next line. Both read benchmarks take these bytes,
        // so the reflected model must keep the same encoding and list as the boosted one.
        WriteBoosted();
        bytes = output.ToArray();
        Console.WriteLine($"{jsonBytes.Length} bytes of JSON, {bytes.Length} of messages");
    }

    [Benchmark(Baseline = true)]
    public object? ReadJson() => JsonSerializer.Deserialize(jsonBytes, json);

    [Benchmark]
    public object? ReadBoosted() => boosted.Deserialize(new MemoryStream(bytes), null, typeof(List<Row>));

    [Benchmark]
    public object? ReadReflected() => reflected.Deserialize(new MemoryStream(bytes), null, typeof(List<Row>));

    /// <summary>The objects and their texts alone, which any reader has to make.</summary>
    [Benchmark]
    public List<Row> Allocate() => rows.ConvertAll(static row => new Row
    {
        Key = new(row.Key.AsSpan()), Name = new(row.Name.AsSpan()), Description = new(row.Description.AsSpan()),
        Icon = new(row.Icon.AsSpan()), Prefab = new(row.Prefab.AsSpan()), Condition = new(row.Condition.AsSpan()),
        Tags = row.Tags.ConvertAll(static tag => new string(tag.AsSpan())),
    });

    [Benchmark]
    public void WriteJson()
    {
        // Also moves the position back to 0 but keeps the capacity; without it each run would
        // append to the last one.
        output.SetLength(0);
        JsonSerializer.Serialize(output, rows, json);
    }

    [Benchmark]
    public void WriteBoosted()
    {
        output.SetLength(0);
        boosted.Serialize(output, rows);
    }

    [Benchmark]
    public void WriteReflected()
    {
        output.SetLength(0);
        reflected.Serialize(output, rows);
    }

    [Benchmark]
    public object? Clone() => boosted.DeepClone(rows);
}
