namespace KXFrameWork.Common;

/// <summary>
/// Runs one action at most once. Others who come meanwhile wait for it, so the action must not wait for them; one that
/// comes from within the action goes on at once. A run that failed isn't repeated.
/// </summary>
public class OneTimeRunHelper
{
    private readonly object lockObj = new();
    private bool runned;

    public bool Runned
    {
        get
        {
            lock (lockObj)
                return runned;
        }
    }

    /// <summary>What ended the run, if it failed.</summary>
    public Exception? Exception { get; private set; }

    /// <summary>True when this call ran the action, whose exception reaches only this caller.</summary>
    public bool TryRunOnce(Action action)
    {
        lock (lockObj)
        {
            if (runned)
                return false;
            runned = true;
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
