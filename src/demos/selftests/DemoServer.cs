using System.Net;
using KXFrameWork.Rpc.Sample;
using KXFrameWork.Rpc.Server;
using KXFrameWork.WebHost;
using Microsoft.AspNetCore.Builder;
using Microsoft.AspNetCore.Hosting;
using Microsoft.AspNetCore.Hosting.Server;
using Microsoft.AspNetCore.Hosting.Server.Features;
using Microsoft.AspNetCore.Http;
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

/// <summary>Service methods as plain HTTP: GET with arguments in the address, POST with one as JSON.</summary>
internal static class RestRoutes
{
    public static void Map(IEndpointRouteBuilder routes)
    {
        routes.MapGet("/kxs/{method}", (RequestDelegate)Run);
        routes.MapPost("/kxsb/{method}", (RequestDelegate)Run);
    }

    private static async Task Run(HttpContext http)
    {
        var request = http.Request;
        var context = TolvarContext.GetContext(request.Query["_tolvar"].FirstOrDefault());
        if (context.FindRunner((string)request.RouteValues["method"]!) is not { NeedAuth: false } runner)
        {
            http.Response.StatusCode = StatusCodes.Status404NotFound;
            return;
        }
        var result = await runner.ExecuteAsync(default, await Arguments(request, runner).ConfigureAwait(false)).ConfigureAwait(false);
        var json = request.Headers.Accept.ToString().Contains("json", StringComparison.Ordinal);
        if (!runner.IsVoid)
            await http.Response.WriteAsync(result is string text && !json ? text : KXJsonFacade.ToJson(result)).ConfigureAwait(false);
    }

    private static async Task<object?[]> Arguments(HttpRequest request, ITolvarServiceRunner runner)
    {
        if (HttpMethods.IsGet(request.Method))
            return runner.ParseArgs(request.Query.ToDictionary(static one => one.Key, static one => one.Value.ToString()));
        using var body = new StreamReader(request.Body);
        return runner.ParseSingleArg(await body.ReadToEndAsync().ConfigureAwait(false));
    }
}
