/*
 * Measures a round of filling a list and reading it, with a new List and with a KXPooledList.
 * OnEachThread repeats the given round 10,000 times in each of Threads parallel bodies.
 */
namespace Base.Bench;

/// <summary>Fill a list and read it, pooled against the platform's; on one thread and on eight.</summary>
[MemoryDiagnoser]
public class PooledListBenchmarks
{
    private const int Rounds = 10_000;
    /// <summary>
    /// One shared object, so that the items themselves allocate nothing in a round.
    /// </summary>
    private static readonly object item = new();

    [Params(1, 8)]
    public int Threads;

    [Params(4, 100)]
    public int Items;

    [GlobalSetup]
    public void BindPool() => Solo<IKXArrayPoolSharedCreator, KXArrayPoolSharedCreator>.Bind();

    /// <summary>
    /// Only the rounds of one body count as operations: with 8 threads 80,000 rounds run, but the
    /// time is divided by 10,000. Equal times for 1 and 8 therefore mean perfect scaling.
    /// </summary>
    [Benchmark(Baseline = true, OperationsPerInvoke = Rounds)]
    public void Platform() => OnEachThread(static items =>
    {
        var list = new List<object>();
        for (var i = 0; i < items; i++)
            list.Add(item);
        foreach (var one in list)
            GC.KeepAlive(one);
    });

    [Benchmark(OperationsPerInvoke = Rounds)]
    public void Pooled() => OnEachThread(static items =>
    {
        var list = KXPooledList.CreateEmpty("Bench");
        for (var i = 0; i < items; i++)
            list.Add(item);
        foreach (var one in list)
            GC.KeepAlive(one);
        list.Dispose();
    });

    private void OnEachThread(Action<int> work) => Parallel.For(0, Threads, new() { MaxDegreeOfParallelism = Threads }, _ =>
    {
        for (var i = 0; i < Rounds; i++)
            work(Items);
    });
}
