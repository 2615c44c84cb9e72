using NLog;

namespace Base.Bench;

/// <summary>A line that is written to the log file, against the same line written with the logging package itself.</summary>
[MemoryDiagnoser]
public class WrittenLogBenchmarks
{
    private readonly IKXLogger logger = LogBenchSetup.Logger;
    private readonly Logger package = ((Logger)LogBenchSetup.Logger.Final!).Factory.GetLogger("Package");

    [Benchmark(Baseline = true)]
    public void Package() => package.Info("{0}进来{1}", "行者", "青岚谷");

    [Benchmark]
    public void Ours() => logger.Info("{0}进来{1}", "行者", "青岚谷");
}
