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
