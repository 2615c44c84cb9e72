namespace Rpc.Bench;

/// <summary>200 bytes to a server and back, one call after the other, against a bare hub on the same machine.</summary>
[MemoryDiagnoser, MinColumn]
public class CallBenchmarks
{
    private Links links = null!;

    [GlobalSetup]
    public async Task Setup() => links = await Links.Open();

    [Benchmark(Baseline = true)]
    public Task<byte[]> BareHub() => links.CallBare();

    [Benchmark]
    public Task<byte[]> SignalR() => links.CallSignalR();

    [Benchmark]
    public Task<byte[]> Local() => links.CallLocal();
}

/// <summary>As <see cref="CallBenchmarks"/> with 16 calls on their way at any time. Times are for one call.</summary>
[MemoryDiagnoser, MinColumn]
public class ManyCallsBenchmarks
{
    private const int AtOnce = 16;
    private const int All = 3200;

    private Links links = null!;

    [GlobalSetup]
    public async Task Setup() => links = await Links.Open();

    [Benchmark(Baseline = true, OperationsPerInvoke = All)]
    public Task BareHub() => Run(links.CallBare);

    [Benchmark(OperationsPerInvoke = All)]
    public Task SignalR() => Run(links.CallSignalR);

    [Benchmark(OperationsPerInvoke = All)]
    public Task Local() => Run(links.CallLocal);

    private static Task Run(Func<Task<byte[]>> call) => Task.WhenAll(Enumerable.Range(0, AtOnce).Select(async _ =>
    {
        for (var i = 0; i < All / AtOnce; i++)
            await call();
    }));
}
