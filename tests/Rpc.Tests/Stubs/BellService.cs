/*
 * Two services as input for the stub generator, which turns both into one BellApi.
 */
namespace Rpc.Tests.Stubs;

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
    /// A keyword, a name the stub uses itself and two types called Timer: the stub has to escape,
    /// rename and qualify them.
    /// </summary>
    [KXSMethod] public void Heard(string @event, System.Threading.Timer members, System.Timers.Timer last) { }
}
