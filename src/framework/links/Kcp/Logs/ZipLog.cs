namespace KXFrameWork.Net;

/// <summary>The latest tries of a link to compress its messages. Any thread may send some.</summary>
/// <param name="capacity">Of them.</param>
public sealed class ZipLog(int capacity)
{
    private readonly FixedCircularQueue<ZipLogItem> items = new(capacity + 1);

    /// <summary>Oldest first.</summary>
    public ZipLogItem[] Items
    {
        get
        {
            lock (items)
                return [.. items];
        }
    }

    public void Add(ZipLogItem item)
    {
        lock (items)
            items.Enqueue(item);
    }
}
