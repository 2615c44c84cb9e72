using System.Globalization;
using System.Numerics;
using System.Text;

namespace MLib;

/// <summary>Writes how numbers spread over ranges: their average, the count for each range, the largest of them.</summary>
public static class SimpleRangeCounter
{
    /// <param name="costs">Gets sorted.</param>
    /// <param name="ranges">The upper bounds of the ranges, ascending; a number that equals one belongs to the next range.</param>
    /// <param name="maxCount">One more than the number of largest values to show.</param>
    public static void DoWork(StringBuilder sb, List<int> costs, int[] ranges, int maxCount)
    {
        var average = costs.Count == 0 ? 0 : costs.Sum(one => (long)one) / costs.Count;
        sb.AppendFormat(CultureInfo.CurrentCulture, "AVG [{0:n0}]", average);
        Write(sb, costs, ranges, "{0}", "Maxs: ", "{0:n0}, ", maxCount);
    }

    /// <inheritdoc cref="DoWork(StringBuilder, List{int}, int[], int)"/>
    public static void DoWork(StringBuilder sb, List<float> costs, float[] ranges, int maxCount)
    {
        sb.AppendFormat(CultureInfo.CurrentCulture, "均值 [{0:0.0}]", costs.Sum() / costs.Count);
        Write(sb, costs, ranges, "{0:0.0}", "最大: ", "{0:0.0}, ", maxCount);
    }

    private static void Write<T>(
        StringBuilder sb, List<T> costs, T[] ranges, string boundFormat, string maxTitle, string maxFormat, int maxCount)
        where T : INumber<T>
    {
        var counts = new int[ranges.Length + 1];
        foreach (var cost in costs)
        {
            var range = 0;
            while (range < ranges.Length && cost >= ranges[range])
                range++;
            counts[range]++;
        }
        for (var i = 0; i < ranges.Length; i++)
            sb.Append("[<").Append(boundFormat.f(ranges[i])).Append(" : {0:n0}], ".f(counts[i]));
        sb.Append("[>").Append(boundFormat.f(ranges[^1])).Append(" : {0:n0}], ".f(counts[^1]));

        costs.Sort();
        sb.Append(maxTitle);
        for (var i = 1; i < maxCount && i <= costs.Count; i++)
            sb.Append(maxFormat.f(costs[^i]));
    }
}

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

public sealed class IntRangeCounter(int circularQueueSize, bool stopOnOverFlow)
    : AbstractRangeCounter<int>(circularQueueSize, stopOnOverFlow)
{
    protected override void DoWork(StringBuilder sb, List<int> samples, int[] ranges, int maxCount) =>
        SimpleRangeCounter.DoWork(sb, samples, ranges, maxCount);
}

public sealed class FloatRangeCounter(int circularQueueSize, bool stopOnOverFlow)
    : AbstractRangeCounter<float>(circularQueueSize, stopOnOverFlow)
{
    protected override void DoWork(StringBuilder sb, List<float> samples, float[] ranges, int maxCount) =>
        SimpleRangeCounter.DoWork(sb, samples, ranges, maxCount);
}
