namespace KXFrameWork.Common;

/// <summary>
/// Runs one action at most once. Others who come meanwhile wait for it, so the action must not wait for them. It may wait
/// for threads and tasks that it started itself: they go on at once. A run that failed isn't repeated.
/// </summary>
public class OneTimeRunHelper
{
    private readonly object lockObj = new();
    private readonly AsyncLocal<bool> withinAction = new();
    private volatile bool runned;

    /// <summary>The run has begun.</summary>
    public bool Runned => runned;

    /// <summary>What ended the run, if it failed.</summary>
    public Exception? Exception { get; private set; }

    /// <summary>True when this call ran the action, whose exception reaches only this caller.</summary>
    public bool TryRunOnce(Action action)
    {
        if (withinAction.Value)
            return false;
        lock (lockObj)
        {
            if (runned)
                return false;
            runned = withinAction.Value = true;
            try
            {
                action();
                return true;
            }
            catch (Exception e)
            {
                Exception = e;
                throw;
            }
            finally
            {
                withinAction.Value = false;
            }
        }
    }

    public void TryRunOnce(Action action, Action onSkipped)
    {
        if (!TryRunOnce(action))
            onSkipped();
    }
}

/// <summary>A run of its own for each type.</summary>
public static class OneTimeRunHelper<T>
{
    public static readonly OneTimeRunHelper I = new();
}

public static class BootOnly<T>
{
    private static int inited;

    /// <summary>False for the first who asks, true for everyone after.</summary>
    public static bool Booted => Interlocked.Exchange(ref inited, 1) != 0;
}
