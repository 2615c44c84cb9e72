/*
 * Compares a debug line of plain text, one with two arguments and the mere question for the level
 * with an empty method. The logger comes from LogBenchSetup, which starts it once for the process.
 */
using System.Runtime.CompilerServices;

namespace Base.Bench;

/// <summary>A line that nobody wants to see, against a call that does nothing.</summary>
[MemoryDiagnoser]
public class FilteredLogBenchmarks
{
    private readonly IKXLogger logger = LogBenchSetup.Logger;
    private readonly Nothing nothing = new();

    [Benchmark(Baseline = true)]
    public void EmptyCall() => nothing.Debug("进来一人");

    [Benchmark]
    public void Text() => logger.Debug("进来一人");

    [Benchmark]
    public bool Asked() => logger.IsDebugEnabled;

    [Benchmark]
    public void WithArguments() => logger.Debug("{0}进来{1}", "行者", "青岚谷");

    private sealed class Nothing
    {
        /// <summary>
        /// If it were inlined, the empty call would vanish and leave no baseline.
        /// </summary>
        [MethodImpl(MethodImplOptions.NoInlining)]
        public void Debug(string message) { }
    }
}
