using System.Runtime.CompilerServices;
using BenchmarkDotNet.Configs;
using BenchmarkDotNet.Exporters;
using BenchmarkDotNet.Loggers;
using BenchmarkDotNet.Running;

namespace Base.Bench;

/// <summary>
/// dotnet run -c Release --project bench/Base.Bench -- --filter '*Pool*'
/// Each class of benchmarks leaves its table in the folder results.
/// </summary>
internal static class Program
{
    private static void Main(string[] args)
    {
        var config = DefaultConfig.Instance.WithOptions(ConfigOptions.DisableLogFile);
        foreach (var summary in BenchmarkSwitcher.FromAssembly(typeof(Program).Assembly).Run(args, config))
        {
            if (summary.BenchmarksCases.Length == 0)
                continue;
            var name = summary.BenchmarksCases[0].Descriptor.Type.Name;
            using var table = new StreamWriter(Path.Combine(Results(), name + ".md"));
            MarkdownExporter.GitHub.ExportToLog(summary, new StreamLogger(table));
        }
    }

    private static string Results([CallerFilePath] string here = "") =>
        Directory.CreateDirectory(Path.Combine(Path.GetDirectoryName(here)!, "results")).FullName;
}
