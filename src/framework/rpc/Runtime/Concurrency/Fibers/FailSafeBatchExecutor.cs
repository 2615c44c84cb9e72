using KXFrameWork.EG.Concurrency.Core;

namespace KXFrameWork.EG.Threading;

/// <summary>An action that throws doesn't keep the others from running.</summary>
/// <param name="exceptionHandler">Gets what was thrown.</param>
public sealed class FailSafeBatchExecutor(Action<Exception> exceptionHandler) : AbstractExecutor
{
    private static readonly IKXLogger log = KXLogManager.GetLogger("FailSafeBatchExecutor");

    public FailSafeBatchExecutor() : this(static e => log.Error(e, "FailSafeBatchExecutor执行异常")) { }

    protected override void ExecuteInner(IKXCallable action)
    {
        try
        {
            action.Call();
        }
        catch (Exception e) when (e is not OutOfMemoryException)
        {
            exceptionHandler(e);
        }
    }

    private protected override void Drop(int count)
    {
        base.Drop(count);
        ExecutorCounters.Skip(count);
    }
}
