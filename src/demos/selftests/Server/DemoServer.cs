using System.Net;
using KXFrameWork.Rpc.Sample;
using KXFrameWork.Rpc.Server;
using KXFrameWork.WebHost;
using Microsoft.AspNetCore.Builder;
using Microsoft.AspNetCore.Hosting;
using Microsoft.AspNetCore.Hosting.Server;
using Microsoft.AspNetCore.Hosting.Server.Features;
using Microsoft.AspNetCore.Routing;
using Microsoft.AspNetCore.Server.Kestrel.Core;
using Microsoft.Extensions.DependencyInjection;

namespace SelfTests.Server;

/// <summary>
/// Answers what the demos call: over the hub, as plain HTTP, and as developers do. Only this machine can reach it.
/// </summary>
public sealed class DemoServer : IAsyncDisposable
{
    private readonly WebApplication app;
    private int visits;

    /// <param name="port">0 takes any.</param>
    /// <param name="developersOnly">Answers nobody who hasn't the access key.</param>
    /// <param name="more">What else it answers.</param>
    public DemoServer(int port = 0, bool https = false, bool developersOnly = false, Action<IEndpointRouteBuilder>? more = null)
    {
        var builder = WebApplication.CreateEmptyBuilder(new());
        builder.WebHost.UseKestrelCore().ConfigureKestrel(options => options.Listen(IPAddress.Loopback, port, listen => UseHttps(listen, https)));
        if (https)
            builder.WebHost.UseKestrelHttpsConfiguration();
        builder.Services.AddRoutingCore().AddRpcHub();
        app = builder.Build();
        app.Use(async (_, answer) =>
        {
            Interlocked.Increment(ref visits);
            try { await answer(); }
            finally { Interlocked.Decrement(ref visits); }
        });
        KXWebHostRPCService.Map(app);
        if (!developersOnly)
        {
            KXRpcSampleFixture.Register();
            KXRpcSampleFixture.Register(KXRpcSampleFixture.TestOC);
            app.MapRpcHub();
            RestRoutes.Map(app);
        }
        more?.Invoke(app);
        // The caller may be a thread that has to go on before others do.
        Task.Run(() => app.StartAsync()).GetAwaiter().GetResult();
        Url = app.Services.GetRequiredService<IServer>().Features.Get<IServerAddressesFeature>()!.Addresses.Single();
    }

    public string Url { get; }

    public async ValueTask DisposeAsync()
    {
        // Whoever has said goodbye is let out first, else he would take it for a broken link.
        await Task.Run(() => SpinWait.SpinUntil(() => Volatile.Read(ref visits) == 0, TimeSpan.FromSeconds(1))).ConfigureAwait(false);
        using var soon = new CancellationTokenSource(TimeSpan.FromSeconds(1));
        await app.StopAsync(soon.Token).IgnoreG().ConfigureAwait(false);
        await app.DisposeAsync().ConfigureAwait(false);
    }

    private static void UseHttps(ListenOptions listen, bool https)
    {
        if (https && KXWebHostDefaultServerConfig.Certificate is { } certificate)
            listen.UseHttps(certificate);
        else if (https)
            listen.UseHttps();
    }
}
