/*
 * Measures single cold calls: registering each set of accessors alone, and resetting the row
 * tools, with accessors or without, before they clone a list. One iteration with one invocation in
 * each of ten launches means that no call profits from code compiled for an earlier one.
 */
using BenchmarkDotNet.Engines;
using ConfigTables.Bench;

namespace Accessors.Bench;

/// <summary>What a program pays for accessors as it starts, each time in a new process.</summary>
[SimpleJob(RunStrategy.ColdStart, launchCount: 10, warmupCount: 0, iterationCount: 1, invocationCount: 1)]
public class StartBenchmarks
{
    /// <summary>
    /// Created with the instance, so its cost stays outside the measured calls.
    /// </summary>
    private readonly CTProtoBufTools tools = Tables.New().CTProtoBufTools;

    [Benchmark]
    public void RegisterMessages() => new DefaultProtoBufBoost_AutoGen().Do(new());

    [Benchmark]
    public void RegisterRows() => new CTProtoBufBoost_AutoGen().Do(new());

    [Benchmark(Baseline = true)]
    public object? FirstRowsReflected() => FirstRows(null);

    [Benchmark]
    public object? FirstRowsWithAccessors() => FirstRows(new());

    /// <summary>One row of each type.</summary>
    private object? FirstRows(CTProtoBufBoost_AutoGen? accessors)
    {
        var types = KnowBaseBeanTypesImpl.Instance.GetBaseBeanAllTypesStrictlyOrdered();
        tools.ResetEx(types, disableHotFix: true, accessors, null);
        // IsSubclassOf leaves out BaseBean itself. The types that remain need a parameterless
        // constructor, or CreateInstance throws.
        return tools.DeepClone(types.Where(static one => one.IsSubclassOf(typeof(BaseBean)))
            .Select(static one => (BaseBean)Activator.CreateInstance(one)!).ToList());
    }
}
