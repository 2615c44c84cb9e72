namespace KXFrameWork.Component;

/// <summary>
/// Lets a worker thread wait for work on the main thread, for so many milliseconds. Work that is late still runs to its end.
/// </summary>
public static class MainThreadAsyncRunner
{
    private const string NotHere = "程序编写错误：MainThreadAsyncRunner只能在非主线程执行";

    /// <returns>False when the time was over first.</returns>
    public static bool Do(int waitMS, IKXLogger logger, Action action, Action<Exception> onException)
    {
        Mini.ThrowIfTrue(PlatformAware.IsInMainThread, NotHere);
        return AsyncRunner.Do(waitMS, waiting => Solo<IMainThreadDispatcher>.One!.Post(() =>
        {
            try
            {
                Run(logger, action, onException);
            }
            finally
            {
                waiting.Completed();
            }
        }));
    }

    /// <returns>What the function or its failure says, "unknown" when the time was over first.</returns>
    public static string Do(string memo, int waitMS, IKXLogger logger, Func<string> func)
    {
        var result = "unknown";
        Do(waitMS, logger, () => result = func(), e =>
        {
            logger.Fatal(e, "{0} 异常", memo);
            result = e.ToString();
        });
        return result;
    }

    /// <summary>What the function throws comes back in an <see cref="AggregateException"/>.</summary>
    /// <returns>False when the time was over first.</returns>
    public static bool DoNew<T>(int waitMS, out T? rett, Func<T> func)
    {
        Mini.ThrowIfTrue(PlatformAware.IsInMainThread, NotHere);
        var task = Solo<IMainThreadDispatcher>.One!.PostAsync(func);
        var done = task.Wait(waitMS);
        rett = done ? task.Result : default;
        return done;
    }

    private static void Run(IKXLogger logger, Action action, Action<Exception> onException)
    {
        try
        {
            action();
        }
        catch (Exception e)
        {
            try
            {
                onException(e);
            }
            catch (Exception inHandler)
            {
                logger.Fatal(inHandler, "MainThreadAsyncRunner.onException异常");
            }
        }
    }
}
