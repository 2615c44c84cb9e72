/*
 * Moves 800,000 numbers from eight producing threads to one consumer, through a channel or a
 * SwitchQueue. Produce starts the threads and returns a task that ends with the last of them. The
 * consumer counts down from All and then awaits that task, so no producer runs on into the next
 * invocation.
 */
using System.Threading.Channels;

namespace Base.Bench;

/// <summary>Eight threads hand items to one consumer, against the platform's unbounded channel. Times are for one item.</summary>
[MemoryDiagnoser]
public class SwitchQueueBenchmarks
{
    private const int Producers = 8;
    private const int Each = 100_000;
    private const int All = Producers * Each;

    /// <summary>How long a producer works for an item: not at all, or a little.</summary>
    [Params(0, 20)]
    public int Work;

    [Benchmark(Baseline = true, OperationsPerInvoke = All)]
    public Task Platform() => Through(Channel.CreateUnbounded<int>());

    [Benchmark(OperationsPerInvoke = All)]
    public Task PlatformForOneReader() => Through(Channel.CreateUnbounded<int>(new() { SingleReader = true }));

    [Benchmark(OperationsPerInvoke = All)]
    public async Task Switched()
    {
        var queue = new SwitchQueue<int>();
        var producing = Produce(number => queue.Enqueue(number, forceAsync: false));
        for (var left = All; left > 0;)
        {
            await queue.EnqueueEvent!.WaitAsync();
            // Each signal is followed by one switch and by emptying what it brought, so left falls
            // by whole batches: 500 items take it from 800,000 to 799,500.
            queue.Switch();
            for (; !queue.Empty(); left--)
                queue.Dequeue();
        }
        await producing;
    }

    private async Task Through(Channel<int> channel)
    {
        var producing = Produce(number => channel.Writer.TryWrite(number));
        // Nobody completes the channel, so left has to be tested before the wait; after the last
        // item WaitToReadAsync would never return.
        for (var left = All; left > 0 && await channel.Reader.WaitToReadAsync();)
            while (channel.Reader.TryRead(out _))
                left--;
        await producing;
    }

    /// <summary>
    /// LongRunning asks for a thread for each producer, so that they needn't wait for the thread
    /// pool to grow.
    /// </summary>
    private Task Produce(Action<int> enqueue) =>
        Task.WhenAll(Enumerable.Range(0, Producers).Select(_ => Task.Factory.StartNew(() =>
        {
            for (var i = 0; i < Each; i++)
            {
                enqueue(i);
                Thread.SpinWait(Work);
            }
        }, TaskCreationOptions.LongRunning)));
}
