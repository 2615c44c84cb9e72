namespace Runtime.Bench;

/// <summary>
/// A round of a thousand tasks of which ten are due, against the platform's priority queue, which looks at those ten alone
/// and can't know that others have become dirty.
/// </summary>
[MemoryDiagnoser]
public class TickBenchmarks
{
    private const int All = 1000;
    private const int Due = 10;

    private readonly Ticker ticker = new();
    private readonly PriorityQueue<TickedTaskOnTickDelegate, long> queue = new();

    [GlobalSetup]
    public void Setup()
    {
        for (var i = 0; i < All; i++)
        {
            var next = i < Due ? 0 : long.MaxValue;
            TickedTaskOnTickDelegate task = (ref long nextLoopTS) =>
            {
                nextLoopTS = next;
                return true;
            };
            new WrappedTickedTask("bench", null, task).Start(ticker);
            queue.Enqueue(task, next);
        }
        ticker.Tick();
    }

    [Benchmark(Baseline = true)]
    public void Platform()
    {
        var now = SharedG.LClock;
        for (var i = 0; i < Due && queue.TryPeek(out var task, out var next) && next <= now; i++)
        {
            task(ref next);
            queue.DequeueEnqueue(task, next);
        }
    }

    [Benchmark]
    public void Tick() => ticker.Tick();

    private sealed class Ticker() : TickedTaskSceduler("bench", All + 1, All)
    {
        public void Tick() => OnTick(null);
        public override void TryTrigger(long ticksNow) { }
        public override void Dispose() { }
    }
}
