/*
 * Holds the stub generator to the sources in the folder Bells, which are compiled into this
 * assembly, and then runs calls packed by those sources against BellService. When a signature here
 * or the generator's output changes, the sources in Bells have to change with it, or the
 * comparison fails.
 */
namespace Rpc.Tests.Stubs;

public sealed class StubTests : IDisposable
{
    private readonly string folder = Directory.CreateTempSubdirectory("stubs").FullName;

    public void Dispose() => Directory.Delete(folder, recursive: true);

    /// <summary>As it lies in the folder Bells, where it is compiled and used.</summary>
    [Fact]
    public void Source_is_written_when_it_changes()
    {
        var stale = Path.Combine(folder, "Bells", "Old.cs");
        Directory.CreateDirectory(Path.GetDirectoryName(stale)!);
        File.WriteAllText(stale, "");
        // Two stubs are written and the stale file is removed. The second run finds both unchanged
        // and gives (2, 0, 0).
        Assert.Equal((0, 2, 1), Generate());
        foreach (var file in Directory.GetFiles(Path.Combine(folder, "Bells")))
            Assert.Equal(File.ReadAllText(Path.Combine(SourceFolder(), "Bells", Path.GetFileName(file))), File.ReadAllText(file));
        Assert.Equal((2, 0, 0), Generate());

        (int, int, int) Generate() => ServiceStubGen.Do(folder, clearExtra: true, static method => method.Name == "Melt", null, typeof(StubTests).Assembly);
    }

    [Fact]
    public void Generated_calls_reach_their_methods()
    {
        var context = new TolvarContext("bells", link: false, cleanPluginMode: true, readyToServe: false);
        context.ScanType(typeof(BellService));
        // "3" from times, "铜" from the list and "!" from the members, which fill Token.
        Assert.Equal("3铜!", Run(BellApi.BytesPacker.Ring(3, ["铜"], ["!"])));
        // 7 + 1. The result is the awaited number, not the Task that Tune returns.
        Assert.Equal(8, Run(BellApi.BytesPacker.Tune(7)));

        object? Run(byte[] call)
        {
            // There is no receiver object, so the context finds the service by the name in the
            // call.
            var answer = PackedMethodExecutor.Invoke(call, null, oc: context);
            return answer.Code == ErrorCode.Success ? answer.Result.Value : throw new Exception(answer.Text);
        }
    }

    /// <summary>
    /// The compiler fills in the path of this source, so the test needs the source tree where it
    /// was built.
    /// </summary>
    private static string SourceFolder([System.Runtime.CompilerServices.CallerFilePath] string file = "") => Path.GetDirectoryName(file)!;
}

[KXService("Bells", CodeGenMode.All, "Bells/Rpc.Tests.Stubs.BellApi")]
public sealed class BellService
{
    [KXInject] public string? Token { get; set; }

    [KXSMethod] public string Ring(int times, List<string> names) => times + names[0] + Token;
    [KXSMethodLong, KXSQueued(2)] public Task Stop() => Task.CompletedTask;
    [KXSAddressable("bell/tune")] public Task<int?> Tune(int? pitch) => Task.FromResult(pitch + 1);
    [KXSMethod] public void Melt() { }
}

[KXService("Bells", "Bells/Rpc.Tests.Stubs.BellApi"), KXSQueued(1)]
public sealed class BellNews
{
    /// <summary>
    /// Chosen to be awkward for the generator: a C# keyword, the name of the stub's own params
    /// array, and two types that are both called Timer.
    /// </summary>
    [KXSMethod] public void Heard(string @event, System.Threading.Timer members, System.Timers.Timer last) { }
}
