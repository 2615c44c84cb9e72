using System.Text;

namespace MLib;

/// <summary>Keeps the newest samples and writes how they spread over ranges. Its user locks, if need be.</summary>
/// <param name="stopOnOverFlow">Keeps the oldest samples instead.</param>
public abstract class AbstractRangeCounter<T>(int circularQueueSize, bool stopOnOverFlow)
{
    private const int MaxCount = 10;
    private readonly FixedCircularQueue<T> queue = new(circularQueueSize);

    public void NewData(T data)
    {
        if (!stopOnOverFlow || queue.Count < circularQueueSize - 1)
            queue.Enqueue(data);
    }

    /// <param name="ranges">The upper bounds of the ranges, ascending.</param>
    /// <param name="maxCount">Without effect: the 9 largest samples are always shown.</param>
    public string GetResult(string pre, T[]? ranges, int maxCount = MaxCount)
    {
        if (ranges is not { Length: > 0 })
            return pre + ": Empty";
        var writer = StringWriterThreadStatic.Allocate();
        writer.Write(pre);
        DoWork(writer.GetStringBuilder(), [.. queue], ranges, MaxCount);
        return StringWriterThreadStatic.ReturnAndFree(writer);
    }

    protected abstract void DoWork(StringBuilder sb, List<T> samples, T[] ranges, int maxCount);
}
