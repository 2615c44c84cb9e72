namespace KXFrameWork.EG.Concurrency.Core;

/// <summary>Runs what a fiber hands it, on the calling thread.</summary>
public interface IExecutor
{
    void Execute(List<IKXCallable> toExecute);
    void Execute(IKXCallable toExecute);
}
