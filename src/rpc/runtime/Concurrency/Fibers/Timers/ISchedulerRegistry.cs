namespace KXFrameWork.EG.Concurrency.Core;

/// <summary>What a timer needs of its scheduler.</summary>
public interface ISchedulerRegistry
{
    void Enqueue(Action action);
    void Remove(IDisposable timer);
}
