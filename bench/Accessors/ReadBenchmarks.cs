/*
 * Measures deserializing with and without accessors, as the parameter Accessors says. Write
 * prepares both models for that choice and serializes the input once; the benchmarks then only
 * read the two byte arrays it leaves in the fields.
 */
using ConfigTables.Bench;

namespace Accessors.Bench;

/// <summary>20,000 rows of the game, and a reply of 20 KB, by one thread and by eight at once.</summary>
[MemoryDiagnoser]
public class ReadBenchmarks
{
    private readonly CTProtoBufTools tools = Tables.New().CTProtoBufTools;
    private readonly RuntimeTypeModel messages = TypeModel.Create("messages");
    private byte[] rows = [];
    private byte[] reply = [];

    [Params(false, true)] public bool Accessors;

    [GlobalSetup]
    public void Write()
    {
        tools.ResetEx(KnowBaseBeanTypesImpl.Instance.GetBaseBeanAllTypesStrictlyOrdered(), disableHotFix: true, Accessors ? new CTProtoBufBoost_AutoGen() : null, null);
        rows = tools.SerializeBeanList(GameRows.Create().All, EncodingType.RAW).Rows;
        // Registered before the model serializes for the first time, so that writing and reading
        // both meet the accessors.
        if (Accessors)
            new DefaultProtoBufBoost_AutoGen().Do(messages.Booster);
        var stream = new MemoryStream();
        messages.Serialize(stream, new BonusMsgDTO
        {
            Msg = "奖励", Rst = [.. Enumerable.Range(0, 600).Select(static i => BonusDTO.MakeBonus(BonusType.Money, $"Item_{i}", i * 31, $"Equipment:{i * 7919}"))],
        });
        reply = stream.ToArray();
    }

    [Benchmark]
    public int Rows() => tools.DeserializeBeanList(rows).Count;

    /// <summary>
    /// A stream of its own gives each call its own position, so that eight threads can read the
    /// same array at once.
    /// </summary>
    [Benchmark]
    public object? Reply() => messages.Deserialize(new MemoryStream(reply), null, typeof(BonusMsgDTO));

    /// <summary>
    /// The time of the whole loop is divided by its 100 replies. With perfect scaling on eight
    /// processors it would be an eighth of Reply's.
    /// </summary>
    [Benchmark(OperationsPerInvoke = 100)]
    public void RepliesOnEightThreads() => Parallel.For(0, 100, new() { MaxDegreeOfParallelism = 8 }, _ => Reply());
}
