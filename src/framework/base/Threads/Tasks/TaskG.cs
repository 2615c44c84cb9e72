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
