/*
 * Times the steps of calling ShopService.Add by its name, against MethodInfo.Invoke. Setup fills a
 * context of this class's own with the service's types, then finds the runner and packs the call
 * once, so that neither is part of the other timings. The service object is shared by the runs, so
 * its sum goes on growing.
 */
using System.Reflection;

namespace Rpc.Bench;

/// <summary>Finds and runs a method with three arguments, and runs a whole packed call of it.</summary>
[MemoryDiagnoser]
public class MethodBenchmarks
{
    private const string Method = "ShopService.Add";

    private readonly TolvarContext context = new("bench", link: false, cleanPluginMode: true, readyToServe: false);
    private readonly ShopService service = new();
    private readonly object?[] args = [1, "shop", Purchase.Create()];
    /// <summary>
    /// Four names for three arguments: the return type comes first, then the parameters in their
    /// order.
    /// </summary>
    private readonly string[] types = ["System.Int32", "System.Int32", "System.String", typeof(Purchase).ToString()];
    /// <summary>
    /// Looks by name alone, so a second overload of Add would make this throw.
    /// </summary>
    private readonly MethodInfo method = typeof(ShopService).GetMethod(nameof(ShopService.Add))!;
    private ITolvarServiceRunner runner = null!;
    private byte[] call = [];

    [GlobalSetup]
    public void Setup()
    {
        KXFrameWork.Rpc.Impl.Utils.DisableCompact = true;
        context.AddAssembliesWithDorrin("bench", typeof(ShopService));
        runner = context.FindRunner(Method)!;
        call = MethodPacker.Expect<int>.Serialize(Method, 1, "shop", Purchase.Create(), [], null, null);
    }

    [Benchmark(Baseline = true)] public object? Reflection() => method.Invoke(service, args);
    [Benchmark] public object? Find() => context.FindRunnerWithRetSyncOrAsync(Method, types, out _);
    [Benchmark] public object? Execute() => runner.Exec(service, args);
    [Benchmark] public object? ExecuteOnNewService() => runner.CreateAndExec([], args);
    [Benchmark] public object? PackedCall() => PackedMethodExecutor.Invoke(call, service, oc: context).Result.Value;
}
