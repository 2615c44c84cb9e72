Bench.BenchmarkRun.Start(args);
