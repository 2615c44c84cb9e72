// Hands the command line to the runner that starts the benchmarks.
Bench.BenchmarkRun.Start(args);
