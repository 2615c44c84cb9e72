namespace KXFrameWork.EG.Concurrency.Core;

/// <summary>Disposes others when it ends itself.</summary>
public interface ISubscriptionRegistry
{
    void RegisterSubscription(IDisposable toAdd);

    /// <returns>Whether it was there.</returns>
    bool DeregisterSubscription(IDisposable toRemove);
}
