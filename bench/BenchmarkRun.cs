using System.Reflection;
using System.Runtime.CompilerServices;
using BenchmarkDotNet.Columns;
using BenchmarkDotNet.Configs;
using BenchmarkDotNet.Exporters;
using BenchmarkDotNet.Loggers;
using BenchmarkDotNet.Running;

namespace Bench;

/// <summary>
/// dotnet run -c Release --project bench/Base.Bench -- --filter '*Pool*'
/// Each class of benchmarks leaves its table in the folder results, beside the program that ran it.
/// </summary>
internal static class BenchmarkRun
{
    public static void Start(string[] args, [CallerFilePath] string program = "")
    {
        var results = Directory.CreateDirectory(Path.Combine(Path.GetDirectoryName(program)!, "results")).FullName;
        // The best of many is true on a busy machine, too.
        var config = DefaultConfig.Instance.AddColumn(StatisticColumn.Min).WithOptions(ConfigOptions.DisableLogFile).WithBuildTimeout(TimeSpan.FromMinutes(10));
        foreach (var summary in BenchmarkSwitcher.FromAssembly(Assembly.GetExecutingAssembly()).Run(args, config))
        {
            if (summary.BenchmarksCases.Length == 0)
                continue;
            var name = summary.BenchmarksCases[0].Descriptor.Type.Name;
            using var table = new StreamWriter(Path.Combine(results, name + ".md"));
            MarkdownExporter.GitHub.ExportToLog(summary, new StreamLogger(table));
        }
    }
}
