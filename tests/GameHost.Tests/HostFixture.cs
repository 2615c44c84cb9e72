using GameHost.Hosting;
using Microsoft.AspNetCore.Builder;

namespace GameHost.Tests;

/// <summary>One host in the test's own process, with a clock that is set by hand.</summary>
public sealed class HostFixture : IAsyncLifetime
{
    private readonly string folder = Directory.CreateTempSubdirectory("host").FullName;
    private WebApplication app = null!;

    public TestClock Clock { get; } = new();
    public string Address { get; private set; } = "";

    public async Task InitializeAsync()
    {
        var options = new HostOptions { Data = folder, Content = AppContext.BaseDirectory, Path = "here", ForDevelopers = true };
        HostLink.Boot(options, KXFrameWork.Rpc.SignalR.SignalRClient.Link);
        Host.Current = new(options, Clock) { Random = new(7) };
        (app, Address) = await HostServer.Start(options);
    }

    public async Task DisposeAsync()
    {
        await app.DisposeAsync();
        Host.Current.Dispose();
        Directory.Delete(folder, true);
    }
}

[CollectionDefinition(nameof(OneHost))]
public sealed class OneHost : ICollectionFixture<HostFixture>;

public sealed class TestClock : TimeProvider
{
    public DateTimeOffset Now { get; set; } = new(2026, 3, 2, 4, 0, 0, TimeSpan.Zero);

    public override DateTimeOffset GetUtcNow() => Now;
}
