using BenchmarkDotNet.Columns;
using BenchmarkDotNet.Configs;
using BenchmarkDotNet.Running;

switch (args)
{
    case ["accessors"]: Accessors.Bench.InTurns.Measure(); break;
    case ["frames"]: BattleFrames.Run(); break;
    // dotnet run -c Release --project bench -- --filter '*Pool*'
    // In this process: otherwise all libraries are built again first. The best of many is true on a busy machine, too.
    default: BenchmarkSwitcher.FromAssembly(typeof(BattleFrames).Assembly).Run([.. args, "--inProcess"], DefaultConfig.Instance.AddColumn(StatisticColumn.Min)); break;
}
