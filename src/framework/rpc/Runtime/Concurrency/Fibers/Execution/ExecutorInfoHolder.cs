namespace KXFrameWork.EG.Concurrency.Core;

/// <summary><see cref="ExecutorCounters"/> as an object, for what shows objects.</summary>
public sealed class ExecutorInfoHolder
{
    public static readonly ExecutorInfoHolder Instance = new();

    private ExecutorInfoHolder() { }

    public int Pending => ExecutorCounters.Pending;
    public int Running => ExecutorCounters.Running;
    public int Executed => ExecutorCounters.Executed;
}
