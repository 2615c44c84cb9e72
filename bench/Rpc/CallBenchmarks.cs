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
