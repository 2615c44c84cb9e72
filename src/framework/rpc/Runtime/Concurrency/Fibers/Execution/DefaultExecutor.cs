namespace KXFrameWork.EG.Concurrency.Core;

/// <summary>What an action throws ends its batch and reaches the caller.</summary>
public sealed class DefaultExecutor : AbstractExecutor
{
    protected override void ExecuteInner(IKXCallable action) => action.Call();
}
