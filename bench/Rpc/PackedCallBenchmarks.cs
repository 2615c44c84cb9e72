/*
 * Sends a Purchase through memory and back, alone or packed in a call, with compacting off and on.
 * Setup adds the assembly and the table of texts before a call is packed. The packed call is
 * parsed but not run, and its one argument is the result.
 */
using KXFrameWork.Rpc.Impl;

namespace Rpc.Bench;

/// <summary>Writes and reads a call with one argument, against the argument alone.</summary>
[MemoryDiagnoser]
public class PackedCallBenchmarks
{
    private const string Method = "ShopService.Buy";

    private readonly Purchase purchase = Purchase.Create();

    [GlobalSetup]
    public void Setup()
    {
        DorrinContext.Default.AddAssemblies("bench", typeof(Purchase).Assembly);
        // Index pairs each text with its place, so the table is 0 for the method, 1 for its return
        // type, 2 for the argument's type and 3 for the last name.
        RpcStringService.Setup(new[] { Method, "System.Int32", typeof(Purchase).ToString(), "KXFrameWork.DTO.RpcCallAdvInfo" }
            .Index().ToDictionary(static one => one.Index, static one => one.Item));
    }

    [Benchmark(Baseline = true)]
    public object? Argument()
    {
        using var stream = new KXPooledMemStream();
        DirectProtoBufTools.Serialize(purchase, stream);
        // Writing leaves the position at the end, where a reader would find nothing.
        stream.Position = 0;
        return DirectProtoBufTools.Deserialize<Purchase>(stream);
    }

    [Benchmark]
    public object? Plain()
    {
        // Set on each run because the switch is static and Compact turns it the other way.
        KXFrameWork.Rpc.Impl.Utils.DisableCompact = true;
        return WriteAndRead();
    }

    [Benchmark]
    public object? Compact()
    {
        KXFrameWork.Rpc.Impl.Utils.DisableCompact = false;
        return WriteAndRead();
    }

    private object? WriteAndRead()
    {
        using var stream = MethodPacker.Expect<int>.CreateStream(Method, purchase, [], null, null);
        using var call = ParsedCall.Take(null);
        // The argument is taken before the call and then the stream are disposed. A call that
        // can't be parsed throws, so a failure isn't timed as a quick success.
        return RpcService.Parse(call, stream.ToMemory(), [], [], needRunner: false) ? call.Args[0] : throw new Exception(call.ErrorText);
    }
}
