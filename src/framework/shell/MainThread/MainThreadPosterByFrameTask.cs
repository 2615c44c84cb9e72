using System.Collections;

namespace KXFrameWork.Common;

/// <summary>Work for the main thread runs with the waits of the next frame, before the picture is laid out and drawn.</summary>
public sealed class MainThreadPosterByFrameTask : SingletonI<MainThreadPosterByFrameTask, IMainThreadDispatcher>, IMainThreadDispatcher
{
    public void Post(Action action) => Logged(Frame.Next(), static call => call(), action);
    public void Post<T>(Action<T> action, T t) => Logged(Frame.Next(), action, t);

    // In game time, which may stand still.
    public void LateExec(float seconds, Action action) => Logged(Frame.Wait(seconds), static call => call(), action);
    public void LateExec<T>(float seconds, T t, Action<T> action) => Logged(Frame.Wait(seconds), action, t);

    public async Task PostAsync(Action action)
    {
        await Frame.Next();
        action();
    }

    public async Task<T> PostAsync<T>(Func<T> func)
    {
        await Frame.Next();
        return func();
    }

    public KXAwaitable SwitchToMainThread(CancellationToken cancellationToken) => new(() =>
    {
        var awaiter = Frame.ToMainThread(cancellationToken).GetAwaiter();
        return new(awaiter.OnCompleted, awaiter.UnsafeOnCompleted, () => awaiter.IsCompleted, awaiter.GetResult);
    });

    private static async void Logged<T>(ValueTask wait, Action<T> action, T state)
    {
        try
        {
            await wait;
            action(state);
        }
        catch (Exception e)
        {
            DefaultLogger.One.Fatal(e, "未捕获异常");
        }
    }
}

public sealed class GameActionCallbackRunnerImpl
    : SingletonI<GameActionCallbackRunnerImpl, IGameActionCallbackRunner>, IGameActionCallbackRunner
{
    public void Schedule(Action<Dictionary<object, object>> callback, Dictionary<object, object> result) =>
        KXActionCallMB.InvokeCall(callback, result);
}

/// <summary>Calls back one frame later, with what the caller knew.</summary>
public sealed class KXActionCallMB : SingletonMB<KXActionCallMB, KXActionCallMB>
{
    public static void InvokeCall(Action<Dictionary<object, object>> callback, Dictionary<object, object> state)
    {
        Instance.StartRoutine(Later());

        IEnumerator Later()
        {
            yield return null;
            callback(state);
        }
    }
}
