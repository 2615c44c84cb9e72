namespace MLib;

public static class TaskG
{
    public static Task Run(Func<Task> taskF) => taskF();
    public static void RunAndIgnore(Func<Task> taskF) => taskF().NoOp();
    public static void RunAndLogError(Func<Task> func, string? msg = null, IKXLogger? logger = null) =>
        func().CatchAndLogError(msg, logger);

    /// <summary>Runs it at once, on this thread. What it throws ends up in the task.</summary>
    public static Task ExecuteAsTask(Action? func) =>
        func is null ? ExecuteAsTask<bool>(null) : ExecuteAsTask(() =>
        {
            func();
            return true;
        });

    /// <inheritdoc cref="ExecuteAsTask(Action)"/>
    public static Task<T> ExecuteAsTask<T>(Func<T>? func)
    {
        try
        {
            ArgumentNullException.ThrowIfNull(func);
            return Task.FromResult(func());
        }
        catch (Exception e)
        {
            return Task.FromException<T>(e);
        }
    }

    // These ask the condition now and then, times in milliseconds. A cancellation ends the wait without an error, the
    // time-out with a TimeoutException.

    public static Task WaitWhileAsync(Func<bool> condition, int pollDelay) =>
        WaitWhileAsync(CancellationToken.None, condition, pollDelay);

    public static Task WaitUntilAsync(Func<bool> condition, int pollDelay) =>
        WaitUntilAsync(CancellationToken.None, condition, pollDelay);

    public static Task WaitWhileAsync(Func<bool> condition, int pollDelay, int timeout) =>
        WaitWhileAsync(CancellationToken.None, condition, pollDelay, timeout);

    public static Task WaitUntilAsync(Func<bool> condition, int pollDelay, int timeout) =>
        WaitUntilAsync(CancellationToken.None, condition, pollDelay, timeout);

    public static Task WaitWhileAsync(CancellationToken ct, Func<bool> condition, int pollDelay) =>
        WaitWhileAsync(ct, condition, pollDelay, Timeout.Infinite);

    public static Task WaitUntilAsync(CancellationToken ct, Func<bool> condition, int pollDelay) =>
        WaitWhileAsync(ct, () => !condition(), pollDelay);

    public static Task WaitUntilAsync(CancellationToken ct, Func<bool> condition, int pollDelay, int timeout) =>
        WaitWhileAsync(ct, () => !condition(), pollDelay, timeout);

    public static async Task WaitWhileAsync(CancellationToken ct, Func<bool> condition, int pollDelay, int timeout)
    {
        using var end = CancellationTokenSource.CreateLinkedTokenSource(ct);
        end.CancelAfter(timeout);
        while (!ct.IsCancellationRequested && condition())
        {
            if (end.IsCancellationRequested)
                throw new TimeoutException();
            await Task.Delay(pollDelay, end.Token)
                .ConfigureAwait(ConfigureAwaitOptions.SuppressThrowing | ConfigureAwaitOptions.ContinueOnCapturedContext);
        }
    }
}

public static class TaskHelper
{
    /// <summary>The platform's name of the task type whose result is of a type, void included.</summary>
    public static string ConvertToAsyncStr(Type type) =>
        type == typeof(void) ? typeof(Task).ToString() : typeof(Task<>).MakeGenericType(type).ToString();
}

/// <summary>A finished task whose result is null or zero.</summary>
public static class TaskCompetedDefault<T>
{
    public static readonly Task<T?> I = Task.FromResult<T?>(default);
}

/// <summary>Completes a task that has nothing to say but that it is done.</summary>
public sealed class TaskCompleteSourceVoid : TaskCompletionSource<bool>
{
    public void SetResult() => SetResult(true);

    /// <summary>False when it was complete before.</summary>
    public bool TrySetResult() => TrySetResult(true);
}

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
