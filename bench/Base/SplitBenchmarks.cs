/*
 * Adds up the numbers in Line in three ways: from the strings of Split, from an indexed
 * StrSplitResult16 and from ranges in a buffer on the stack. Returning the sum, 15 for "12,3",
 * keeps the work from being optimized away.
 */
using System.Globalization;

namespace Base.Bench;

/// <summary>Cut a line at its commas and read the numbers, against string.Split and int.Parse.</summary>
[MemoryDiagnoser]
public class SplitBenchmarks
{
    [Params("12,3", "125,-3,1234567,42,0,99,1000,7")]
    public string Line = "";

    [Benchmark(Baseline = true)]
    public int Platform()
    {
        var sum = 0;
        foreach (var one in Line.Split(','))
            sum += int.Parse(one, CultureInfo.InvariantCulture);
        return sum;
    }

    [Benchmark]
    public int InPlace()
    {
        var numbers = StrSplitResult16.Create(16, Line, ',');
        var sum = 0;
        for (var i = 0; i < numbers.Count; i++)
            sum += numbers[i].ToInt32(NumberStyles.Integer, CultureInfo.InvariantCulture);
        return sum;
    }

    [Benchmark]
    public int IntoRanges()
    {
        var sum = 0;
        // A range holds no text, so Line is passed again for parsing. Sixteen places are enough
        // for the eight numbers of the longer line.
        foreach (var one in Line.SplitG(',', stackalloc KXRange[16]))
            sum += one.ToInt32(Line, NumberStyles.Integer, CultureInfo.InvariantCulture);
        return sum;
    }
}
