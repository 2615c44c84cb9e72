using KXFrameWork.EG.Concurrency.Core;

namespace KXFrameWork.EG.Concurrency.Fibers;

public interface IFiber : ISubscriptionRegistry, IExecutionContext, IScheduler, IDisposable
{
    void Start();
}
