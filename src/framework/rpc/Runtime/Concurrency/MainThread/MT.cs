namespace KXFrameWork.Component;

/// <summary>
/// Work for the main thread. Post always queues it; RunOrPost runs it at once when called there. The forms that wait block
/// their thread, so nobody may use them whom the main thread waits for.
/// </summary>
public static class MT
{
    private static IMainThreadDispatcher Dispatcher => Solo<IMainThreadDispatcher>.One!;

    public static void Post(Action action) => MainThreadDispatcherHolder.Post(action);
    public static void Post(float seconds, Action action) => Dispatcher.LateExec(seconds, action);
    public static Task PostAsync(Action action) => Dispatcher.PostAsync(action);
    public static Task<T> PostAsync<T>(Func<T> func) => Dispatcher.PostAsync(func);

    /// <summary>Returns when the action has run.</summary>
    public static void RunOrPost(Action action)
    {
        if (PlatformAware.IsInMainThread)
            action();
        else
            PostAsync(action).GetAwaiter().GetResult();
    }

    public static T RunOrPost<T>(Func<T> func) =>
        PlatformAware.IsInMainThread ? func() : PostAsync(func).GetAwaiter().GetResult();

    /// <returns>False when the main thread didn't get there in time.</returns>
    public static bool RunOrPost<T>(int waitMS, out T? t, Func<T> func)
    {
        if (!PlatformAware.IsInMainThread)
            return MainThreadAsyncRunner.DoNew(waitMS, out t, func);
        t = func();
        return true;
    }

    public static void RunOrPostNoWait(Action action)
    {
        if (PlatformAware.IsInMainThread)
            action();
        else
            Dispatcher.Post(action);
    }
}
