namespace KXFrameWork.EG.Concurrency.Core;

/// <summary>Runs actions one after the other.</summary>
public interface IExecutionContext
{
    /// <returns>Whether the action woke it up.</returns>
    bool Enqueue(Action action);
}
