// Plays whole battles for the single argument frames, otherwise runs the benchmarks.
if (args is ["frames"])
    BattleFrames.Run();
else
    Bench.BenchmarkRun.Start(args);
