// Passes the command line on, so arguments are dealt with in the starter.
Bench.BenchmarkRun.Start(args);
