using System.Runtime.CompilerServices;
using NLog;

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
        [MethodImpl(MethodImplOptions.NoInlining)]
        public void Debug(string message) { }
    }
}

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

/// <summary>The logging stack as a program has it, but without the console.</summary>
internal static class LogBenchSetup
{
    public static readonly IKXLogger Logger = Start();

    private static IKXLogger Start()
    {
        MLibSupportConfigWin.ProjectRoot = Directory.CreateTempSubdirectory("bench").FullName;
        XmlLogALiLogAdapter.Link();
        OrderedManualBootLoader.Do();
        File.WriteAllText(XmlLogConfigFile.ConfigFile, XmlLogConfigFile.DefaultXmlLogConfigFake.Replace("Console, File", "File"));
        return KXLogManager.GetLogger("Bench");
    }
}
