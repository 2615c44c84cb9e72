// Hands the command line to the shared benchmark runner.
Bench.BenchmarkRun.Start(args);
