namespace KXFrameWork.Common;

/// <summary>A routine yields this to wait for work done elsewhere, and then looks how it ended.</summary>
public class KXVoidYieldInstruction : IWaitable
{
    // Written last, so that whoever sees one of them sees the rest too.
    private volatile bool success, error;

    public bool Success => success;
    public bool Error => error;
    public Exception? Exception { get; private set; }
    public bool KeepWaiting => !success && !error;

    public void OnSuccess() => success = true;

    public void OnError(Exception exception)
    {
        Exception = exception;
        error = true;
    }

    /// <summary>Begins the work on the thread pool.</summary>
    /// <param name="memo">Names it for those who look at what runs.</param>
    /// <param name="action">The work.</param>
    public static KXVoidYieldInstruction WrapInThreadPool(string memo, Action action)
    {
        var waiting = new KXVoidYieldInstruction();
        KXThreadPool.QueueAction(memo, () =>
        {
            try
            {
                action();
                waiting.OnSuccess();
            }
            catch (Exception e)
            {
                waiting.OnError(e);
            }
        });
        return waiting;
    }
}

public class KXYieldInstruction<T> : KXVoidYieldInstruction
{
    public T? Result { get; private set; }

    public void OnSuccess(T value)
    {
        Result = value;
        OnSuccess();
    }
}

public sealed class SimpleYieldInstruction : IWaitable
{
    private volatile bool completed;

    public bool Completed => completed;
    public bool KeepWaiting => !completed;
    public void OnCompleted() => completed = true;
}
