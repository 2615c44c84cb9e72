namespace KXFrameWork.EG.Concurrency.Core;

/// <summary>An action that is due and can still be called off.</summary>
public sealed class PendingAction(Action action) : IDisposable
{
    private volatile bool cancelled;

    public void Execute()
    {
        if (!cancelled)
            action();
    }

    public void Dispose() => cancelled = true;
}
