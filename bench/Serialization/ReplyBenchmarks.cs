/*
 * Times reading, writing and cloning one reply, as JSON and as a message of the model. Write runs
 * once for each pair of Items and Threads and prepares the reply and both byte arrays, which the
 * benchmarks then only read. Each benchmark hands one action to Run, which repeats it 200 times in
 * each of Threads loops.
 */
using System.Text.Json;
using System.Text.Json.Serialization.Metadata;

namespace Serialization.Bench;

/// <summary>A server's answers, read, written and copied by one thread and by eight at once, each as often.</summary>
[MemoryDiagnoser]
public class ReplyBenchmarks
{
    /// <summary>
    /// Counts the actions of one loop, not of all: 8 threads do 1600, yet the time is divided by
    /// 200. Equal times for 1 and 8 threads thus mean that the threads don't slow each other down.
    /// </summary>
    private const int Times = 200;

    private readonly RuntimeTypeModel model = TypeModel.Create("replies");
    private readonly JsonTypeInfo<Reply> json = ReplyJson.Default.Reply;
    private Reply reply = new();
    private byte[] bytes = [];
    private byte[] jsonBytes = [];

    /// <summary>5 are a reply of 200 bytes, 600 a difference of 20 KB.</summary>
    [Params(5, 600)] public int Items;

    [Params(1, 8)] public int Threads;

    [GlobalSetup]
    public void Write()
    {
        Solo<IKXArrayPoolSharedCreator, KXArrayPoolSharedCreator>.Bind();
        // Comes before the model's first use, so that the delegates are there when it serializes.
        Reply.Register(model.Booster);
        reply = Reply.Create(Items);
        jsonBytes = JsonSerializer.SerializeToUtf8Bytes(reply, json);
        var stream = new MemoryStream();
        model.Serialize(stream, reply);
        bytes = stream.ToArray();
        Console.WriteLine($"{jsonBytes.Length} bytes of JSON, {bytes.Length} of a message");
    }

    [Benchmark(Baseline = true, OperationsPerInvoke = Times)]
    public void ReadJson() => Run(() => JsonSerializer.Deserialize(jsonBytes, json));

    /// <summary>
    /// Each read has its own stream, as threads sharing one would move each other's position.
    /// </summary>
    [Benchmark(OperationsPerInvoke = Times)]
    public void Read() => Run(() => model.Deserialize(new MemoryStream(bytes), null, typeof(Reply)));

    /// <summary>
    /// Stream.Null drops what is written, so no buffer has to grow or be copied.
    /// </summary>
    [Benchmark(OperationsPerInvoke = Times)]
    public void WriteJson() => Run(() => JsonSerializer.Serialize(Stream.Null, reply, json));

    [Benchmark(OperationsPerInvoke = Times)]
    public void WriteMessage() => Run(() => model.Serialize(Stream.Null, reply));

    [Benchmark(OperationsPerInvoke = Times)]
    public void Clone() => Run(() => model.DeepClone(reply));

    /// <summary>
    /// The limit is only an upper bound: how many loops really run at once depends on free pool
    /// threads and cores.
    /// </summary>
    private void Run(Action action) => Parallel.For(0, Threads, new() { MaxDegreeOfParallelism = Threads }, _ =>
    {
        for (var i = 0; i < Times; i++)
            action();
    });
}
