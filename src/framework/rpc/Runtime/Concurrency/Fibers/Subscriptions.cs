namespace KXFrameWork.EG.Concurrency.Core;

public sealed class Subscriptions : IDisposable
{
    private readonly List<IDisposable> items = [];

    public int Count
    {
        get
        {
            lock (items)
                return items.Count;
        }
    }

    public void Add(IDisposable toAdd)
    {
        lock (items)
            items.Add(toAdd);
    }

    public bool Remove(IDisposable toRemove)
    {
        lock (items)
            return items.Remove(toRemove);
    }

    public void Dispose()
    {
        lock (items)
        {
            // One that ends may take itself or others out.
            foreach (var item in items.ToArray())
                item.Dispose();
            items.Clear();
        }
    }
}

/// <summary>Disposes others when it ends itself.</summary>
public interface ISubscriptionRegistry
{
    void RegisterSubscription(IDisposable toAdd);

    /// <returns>Whether it was there.</returns>
    bool DeregisterSubscription(IDisposable toRemove);
}

/// <summary>Runs actions one after the other.</summary>
public interface IExecutionContext
{
    /// <returns>Whether the action woke it up.</returns>
    bool Enqueue(Action action);
}
