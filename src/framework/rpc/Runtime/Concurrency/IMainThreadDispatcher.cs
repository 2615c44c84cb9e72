using System.Runtime.CompilerServices;

namespace KXFrameWork.Interface.IOC;

/// <summary>
/// Brings work to the main thread, where everything happens that touches the engine. Any thread may call it; the work runs
/// once, in the order in which it came, and never inside the call.
/// </summary>
public interface IMainThreadDispatcher : ISolo
{
    /// <summary>What the action throws is logged.</summary>
    void Post(Action action);

    void Post<T>(Action<T> action, T t);

    void LateExec<T>(float seconds, T t, Action<T> action);
    void LateExec(float seconds, Action action);

    /// <summary>The task ends with the action and has its failure.</summary>
    Task PostAsync(Action action);

    Task<T> PostAsync<T>(Func<T> func);

    /// <summary>Whoever awaits this goes on on the main thread.</summary>
    KXAwaitable SwitchToMainThread(CancellationToken cancellationToken);
}

/// <summary>Lets anybody await what somebody else knows how to wait for, without its types.</summary>
public readonly struct KXAwaitable(Func<KXAwaiter> getAwaiterDel)
{
    public readonly Func<KXAwaiter> GetAwaiterDel = getAwaiterDel;

    public KXAwaiter GetAwaiter() => GetAwaiterDel();
}

/// <summary>Any awaiter, as its four functions.</summary>
public readonly struct KXAwaiter(
    Action<Action> onCompletedDe, Action<Action> unsafeOnCompletedDel, Func<bool> isCompletedDel, Action getResultDel)
    : ICriticalNotifyCompletion
{
    public readonly Action<Action> OnCompletedDe = onCompletedDe;
    public readonly Action<Action> UnsafeOnCompletedDel = unsafeOnCompletedDel;
    public readonly Func<bool> IsCompletedDel = isCompletedDel;
    public readonly Action GetResultDel = getResultDel;

    public bool IsCompleted => IsCompletedDel();
    public void GetResult() => GetResultDel();
    public void OnCompleted(Action continuation) => OnCompletedDe(continuation);
    public void UnsafeOnCompleted(Action continuation) => UnsafeOnCompletedDel(continuation);
}
