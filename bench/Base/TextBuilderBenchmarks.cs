/*
 * Builds the same line with a new StringBuilder and with StringBuilderByAP, and returns the string
 * so that the work can't be dropped.
 */
using System.Text;

namespace Base.Bench;

/// <summary>Put a line together from words and numbers, against a new StringBuilder.</summary>
[MemoryDiagnoser]
public class TextBuilderBenchmarks
{
    [Params(2, 6, 20)]
    public int Words;

    [GlobalSetup]
    public void BindPool() => Solo<IKXArrayPoolSharedCreator, KXArrayPoolSharedCreator>.Bind();

    [Benchmark(Baseline = true)]
    public string Platform()
    {
        var sb = new StringBuilder();
        // Nothing separates the pairs: Words = 2 gives 青岚谷,0青岚谷,1000.
        for (var i = 0; i < Words; i++)
            sb.Append("青岚谷").Append(',').Append(i * 1000);
        return sb.ToString();
    }

    [Benchmark]
    public string Pooled()
    {
        var sb = StringBuilderByAP.Create("Bench");
        for (var i = 0; i < Words; i++)
        {
            sb.Append("青岚谷");
            sb.Append(',');
            sb.Write(i * 1000);
        }
        // Has to be the last use of sb, since it also disposes the builder.
        return sb.ToStringAndDispose();
    }
}
