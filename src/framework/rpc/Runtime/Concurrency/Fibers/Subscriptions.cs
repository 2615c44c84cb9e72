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
