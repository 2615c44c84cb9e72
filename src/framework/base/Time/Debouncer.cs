namespace MLib;

/// <summary>Runs only the last action of a burst, when nothing has followed it for a while. What it throws is logged.</summary>
public sealed class Debouncer(TimeSpan waitTime) : IDisposable
{
    private const ConfigureAwaitOptions OnPool = ConfigureAwaitOptions.SuppressThrowing | ConfigureAwaitOptions.ForceYielding;

    private readonly CancellationTokenSource cts = new();
    private int counter;

    public void Execute(Action action) =>
        RunWhenQuiet(action, Interlocked.Increment(ref counter)).CatchAndLogFatal("程序编写BUG：未捕获异常", DefaultLogger.Uncatched);

    /// <summary>Nothing runs from now on.</summary>
    public void Dispose() => cts.Cancel();

    private async Task RunWhenQuiet(Action action, int call)
    {
        await Task.Delay(waitTime, cts.Token).ConfigureAwait(OnPool);
        if (call == Volatile.Read(ref counter) && !cts.IsCancellationRequested)
            action();
    }
}
