using System.Runtime.CompilerServices;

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

public static class MainThreadDispatcherHolder
{
    public static IMainThreadDispatcher? TheOne => The<IMainThreadDispatcher>.May;

    public static void Post(Action action) =>
        (TheOne ?? throw new Exception("编程错误：IMainThreadDispatcher没有注册")).Post(action);

    public static void RunOrPost(Action action)
    {
        if (PlatformAware.IsInMainThread)
            action();
        else
            Post(action);
    }
}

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

/// <summary>Moves the code that awaits to another thread.</summary>
public static class KXThreadSwitcher
{
    private static readonly Func<KXAwaiter> toPool = static () =>
    {
        var pool = new KXSwitchToTaskPoolAwaitable.Awaiter();
        return new(pool.OnCompleted, pool.UnsafeOnCompleted, static () => false, pool.GetResult);
    };

    /// <summary>To the main thread; to the pool in programs that have no dispatcher.</summary>
    public static KXAwaitable SwitchToMainOrPool(CancellationToken cancellationToken = default) =>
        Solo<IMainThreadDispatcher>.One?.SwitchToMainThread(cancellationToken) ?? SwitchToThreadPool();

    public static KXAwaitable SwitchToThreadPool() => new(toPool);
}

/// <summary>Whoever awaits this goes on on a thread of the pool, even when it is on one already.</summary>
public readonly struct KXSwitchToTaskPoolAwaitable
{
    public Awaiter GetAwaiter() => default;

    public readonly struct Awaiter : ICriticalNotifyCompletion
    {
        private static readonly Action<object?> switchToCallback = static continuation => ((Action)continuation!)();

        public bool IsCompleted => false;
        public void GetResult() { }
        public void OnCompleted(Action continuation) => UnsafeOnCompleted(continuation);

        public void UnsafeOnCompleted(Action continuation) => Task.Factory.StartNew(
            switchToCallback, continuation, CancellationToken.None, TaskCreationOptions.DenyChildAttach, TaskScheduler.Default);
    }
}
