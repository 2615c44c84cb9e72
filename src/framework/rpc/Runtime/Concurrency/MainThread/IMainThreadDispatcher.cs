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
