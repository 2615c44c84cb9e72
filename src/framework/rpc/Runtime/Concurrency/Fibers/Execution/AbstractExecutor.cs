namespace KXFrameWork.EG.Concurrency.Core;

/// <summary>Runs work in order until it is switched off, and counts it in <see cref="ExecutorCounters"/>.</summary>
public abstract class AbstractExecutor : IExecutor
{
    private volatile bool running = true;

    public bool IsEnabled
    {
        get => running;
        set => running = value;
    }

    public void Execute(List<IKXCallable> toExecute)
    {
        var next = 0;
        var counted = ExecutorConfig.EnableCounter;
        if (counted)
            ExecutorCounters.Call(toExecute.Count);
        try
        {
            while (next < toExecute.Count && IsEnabled)
                Run(toExecute[next++], counted);
        }
        finally
        {
            if (counted && next < toExecute.Count)
                Drop(toExecute.Count - next);
        }
    }

    public void Execute(IKXCallable toExecute) => Execute([toExecute]);

    protected abstract void ExecuteInner(IKXCallable action);

    /// <summary>Counts calls that were asked for and won't run.</summary>
    private protected virtual void Drop(int count) => ExecutorCounters.Call(-count);

    private void Run(IKXCallable action, bool counted)
    {
        if (!counted)
        {
            ExecuteInner(action);
            return;
        }
        ExecutorCounters.Begin();
        try
        {
            ExecuteInner(action);
        }
        finally
        {
            ExecutorCounters.End();
        }
    }
}
