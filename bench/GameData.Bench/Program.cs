// Passes the command line on to the shared benchmark runner.
Bench.BenchmarkRun.Start(args);
