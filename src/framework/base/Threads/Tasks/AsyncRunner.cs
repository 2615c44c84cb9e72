namespace MLib;

/// <summary>Blocks a thread until work that goes on elsewhere says that it is done.</summary>
public sealed class AsyncRunner : AsyncRunner.ICanEnd
{
    private readonly ManualResetEventSlim got = new();

    private AsyncRunner() { }

    public interface ICanEnd
    {
        /// <summary>From any thread. It may come too late.</summary>
        void Completed();
    }

    /// <param name="timeoutMS">-1 waits for ever.</param>
    /// <param name="action">Starts the work.</param>
    /// <returns>False when the time was over first.</returns>
    public static bool Do(int timeoutMS, Action<ICanEnd> action)
    {
        var runner = new AsyncRunner();
        action(runner);
        return runner.got.Wait(timeoutMS);
    }

    void ICanEnd.Completed() => got.Set();
}
