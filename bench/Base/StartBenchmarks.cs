using System.Diagnostics;

namespace Base.Bench;

/// <summary>From the start of the console sample to the end of its boot, against a program that does nothing.</summary>
[InProcess]
public class StartBenchmarks
{
    private Process process = null!;

    [Benchmark(Baseline = true)]
    public void Empty()
    {
        Start("EmptyProgram");
        process.WaitForExit();
    }

    [Benchmark]
    public void Boot()
    {
        Start("ConsoleSample");
        while (process.StandardOutput.ReadLine()?.StartsWith("手动Booter结束", StringComparison.Ordinal) is false) { }
    }

    [IterationCleanup]
    public void End()
    {
        process.StandardOutput.ReadToEnd();
        process.WaitForExit();
        process.Dispose();
    }

    private void Start(string program) => process = Process.Start(
        new ProcessStartInfo("dotnet", Path.Combine(AppContext.BaseDirectory, program + ".dll")) { RedirectStandardOutput = true })!;
}
