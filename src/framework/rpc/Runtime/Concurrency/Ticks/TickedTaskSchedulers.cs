namespace KXFrameWork.Common;

/// <summary>
/// The schedulers that the program registered in the container under the names Red, Blue and White, as the first look found
/// them.
/// </summary>
public static class TickedTaskSchedulers
{
    private static readonly Lazy<ITickedTaskScheduler?> red = new(static () => Find("Red"));
    private static readonly Lazy<ITickedTaskScheduler?> blue = new(static () => Find("Blue"));
    private static readonly Lazy<ITickedTaskScheduler?> white = new(static () => Find("White"));

    public static ITickedTaskScheduler? RedScheduler => red.Value;
    public static ITickedTaskScheduler? BlueScheduler => blue.Value;

    /// <summary>The scheduler on which those go on who wait for a task.</summary>
    public static ITickedTaskScheduler? WhiteScheduler => white.Value;

    public static TickedTaskScedulerTraced? RedTraced => RedScheduler as TickedTaskScedulerTraced;

    public static void Dispose()
    {
        BlueScheduler?.Dispose();
        RedScheduler?.Dispose();
        WhiteScheduler?.Dispose();
    }

    public static void SetTaskResultInTickedWhiteScheduler<T>(TaskCompletionSource<T> tcs, T result) =>
        RunInWhite(() => tcs.TrySetResult(result));

    public static void SetTaskExceptionInTickedWhiteScheduler<T>(TaskCompletionSource<T> tcs, Exception ex) =>
        RunInWhite(() => tcs.TrySetException(ex));

    /// <summary>In the thread pool when White is full or missing: somebody waits for this.</summary>
    private static void RunInWhite(Action action)
    {
        if (WhiteScheduler?.Post(null, _ => action()) != true)
            KXThreadPool.QueueAction("TickedTask", action);
    }

    private static ITickedTaskScheduler? Find(string name) =>
        Container.TryResolveNamed<ITickedTaskScheduler>(name, warn: false);
}
