// Runs the comparison in turns for the single argument turns, otherwise the benchmarks.
if (args is ["turns"])
    Accessors.Bench.InTurns.Measure();
else
    Bench.BenchmarkRun.Start(args);
