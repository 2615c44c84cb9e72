using System.Threading.Channels;
using KXFrameWork.EG.Concurrency.Fibers;

namespace Runtime.Bench;

/// <summary>A thread hands over actions that run in order elsewhere, against a channel with a task that reads it. Times are for one action.</summary>
[MemoryDiagnoser]
public class FiberBenchmarks
{
    private const int All = 100_000;
    private readonly KXPoolFiber fiber = KXPoolFiber.StartNew("bench");
    private int sum;

    [Benchmark(Baseline = true, OperationsPerInvoke = All)]
    public async Task Platform()
    {
        var channel = Channel.CreateUnbounded<Action>(new() { SingleReader = true });
        var running = Task.Run(async () =>
        {
            await foreach (var action in channel.Reader.ReadAllAsync())
                action();
        });
        for (var i = 0; i < All; i++)
            channel.Writer.TryWrite(Count);
        channel.Writer.Complete();
        await running;
    }

    [Benchmark(OperationsPerInvoke = All)]
    public Task Fiber()
    {
        var done = new TaskCompletionSource(TaskCreationOptions.RunContinuationsAsynchronously);
        for (var i = 0; i < All; i++)
            fiber.Enqueue(Count);
        fiber.Enqueue(done.SetResult);
        return done.Task;
    }

    private void Count() => sum++;
}
