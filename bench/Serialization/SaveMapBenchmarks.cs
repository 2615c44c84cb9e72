/*
 * Measures reading, writing and cloning a dictionary of 30,000 short texts with the serializer's
 * model, against System.Text.Json as the baseline. Build fills the dictionary once and writes it
 * in both formats, which gives the read benchmarks their bytes. The write benchmarks share one
 * stream and start by emptying it.
 */
using System.Text.Encodings.Web;
using System.Text.Json;
using System.Text.Json.Serialization;
using System.Text.Json.Serialization.Metadata;

namespace Serialization.Bench;

/// <summary>A player's save of 1 MB: what each object has in each of its members.</summary>
[MemoryDiagnoser]
public class SaveMapBenchmarks
{
    private readonly RuntimeTypeModel model = TypeModel.Create("saves");
    private readonly JsonTypeInfo<Dictionary<string, string>> json =
        new SaveMapJson(new() { Encoder = JavaScriptEncoder.UnsafeRelaxedJsonEscaping }).DictionaryStringString;
    /// <summary>
    /// Reserves 2 &lt;&lt; 20 = 2,097,152 bytes, so a save of about 1 MB fits without the buffer
    /// growing.
    /// </summary>
    private readonly MemoryStream output = new(2 << 20);
    private readonly Dictionary<string, string> save = [];
    private byte[] bytes = [];
    private byte[] jsonBytes = [];

    [GlobalSetup]
    public void Build()
    {
        Solo<IKXArrayPoolSharedCreator, KXArrayPoolSharedCreator>.Bind();
        // The fixed seed repeats the same sequence, so that runs compare equal data.
        var random = new Random(1);
        // Five entries for each of 6000 heroes. Next excludes its limit, so keys run from hero_0
        // to hero_499 and many values repeat, while each path is unique.
        for (var i = 0; i < 6000; i++)
        {
            save[$"Heroes/{i}/Key"] = $"hero_{random.Next(500)}";
            save[$"Heroes/{i}/Name"] = "青岚谷弟子";
            save[$"Heroes/{i}/Level"] = $"{random.Next(60)}";
            save[$"Heroes/{i}/Cards"] = $"{random.Next(900)},{random.Next(900)},{random.Next(900)},{random.Next(900)}";
            save[$"Heroes/{i}/Titles"] = "少侠,剑客";
        }
        jsonBytes = JsonSerializer.SerializeToUtf8Bytes(save, json);
        // Has to come before ToArray, which copies what this benchmark method leaves in output.
        Write();
        bytes = output.ToArray();
        Console.WriteLine($"{jsonBytes.Length} bytes of JSON, {bytes.Length} of a message");
    }

    [Benchmark(Baseline = true)]
    public object? ReadJson() => JsonSerializer.Deserialize(jsonBytes, json);

    [Benchmark]
    public object? Read() => model.Deserialize(new MemoryStream(bytes), null, typeof(Dictionary<string, string>));

    [Benchmark]
    public void WriteJson()
    {
        output.SetLength(0);
        JsonSerializer.Serialize(output, save, json);
    }

    [Benchmark]
    public void Write()
    {
        output.SetLength(0);
        model.Serialize(output, save);
    }

    [Benchmark]
    public object? Clone() => model.DeepClone(save);
}

[JsonSerializable(typeof(Dictionary<string, string>))]
internal sealed partial class SaveMapJson : JsonSerializerContext;
