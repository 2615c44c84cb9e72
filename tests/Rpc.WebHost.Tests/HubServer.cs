using System.Net;
using System.Threading.Channels;
using KXFrameWork.Rpc.Server;
using Microsoft.AspNetCore.Builder;
using Microsoft.AspNetCore.Hosting;
using Microsoft.AspNetCore.Hosting.Server;
using Microsoft.AspNetCore.Hosting.Server.Features;
using Microsoft.AspNetCore.SignalR;
using Microsoft.Extensions.DependencyInjection;
using Microsoft.Extensions.Hosting;

namespace Rpc.WebHost.Tests;

/// <summary>A hub on a port of this machine, behind a cable that can be pulled.</summary>
internal sealed class HubServer : IAsyncDisposable
{
    private readonly WebApplication app;
    private readonly List<Microsoft.AspNetCore.Connections.ConnectionContext> connections = [];

    static HubServer()
    {
        KXRPC.Link();
        RpcStringServiceConfig.DisableUpDown();
        KXFrameWork.Rpc.Impl.Utils.DisableCompact = true;
        DorrinTolvarDefault.AddTypes(typeof(HallService), typeof(GuestService));
    }

    /// <param name="port">0 takes any.</param>
    /// <param name="nonsense">Answers calls with bytes that are no reply.</param>
    public HubServer(int port = 0, bool nonsense = false)
    {
        var builder = WebApplication.CreateEmptyBuilder(new());
        builder.WebHost.UseKestrelCore().ConfigureKestrel(options => options.Listen(IPAddress.Loopback, port, listen => listen.Use(next => connection =>
        {
            lock (connections)
                connections.Add(connection);
            return next(connection);
        })));
        builder.Services.AddRoutingCore().AddRpcHub();
        app = builder.Build();
        app.Use((context, next) =>
        {
            WebSockets += context.Request.Headers.Upgrade.Count;
            return next(context);
        });
        if (nonsense)
            app.MapHub<NonsenseHub>("/KXRpc");
        else
            app.MapRpcHub();
        app.Start();
        Url = app.Services.GetRequiredService<IServer>().Features.Get<IServerAddressesFeature>()!.Addresses.Single();
    }

    public string Url { get; }

    /// <summary>Links of the fastest kind.</summary>
    public int WebSockets { get; private set; }

    public int Port => new Uri(Url).Port;

    /// <summary>Ends all connections without a word.</summary>
    public void Cut()
    {
        lock (connections)
        {
            connections.ForEach(static one => one.Abort());
            connections.Clear();
        }
    }

    /// <summary>As when the process dies.</summary>
    public async ValueTask DisposeAsync()
    {
        Cut();
        using var now = new CancellationTokenSource(0);
        await app.StopAsync(now.Token).IgnoreG();
        await app.DisposeAsync();
    }

    internal sealed class NonsenseHub : Hub
    {
        public byte[] Call(byte[] call) => [0, 0, 0, 0, 3, 1];
    }
}

/// <summary>What the tests' servers offer.</summary>
[KXService("Hall")]
public sealed class HallService
{
    public static int Waiting;

    private static TaskCompletionSource door = NewDoor();

    [KXInject] public RpcServerSession? Session { get; set; }

    [KXSMethodLong] public static string Echo(string text) => text;
    [KXSMethodLong] public static byte[] Load(int size) => new byte[size];
    [KXSMethodLong] public static void Refuse(string why) => throw new RpcException(1001, why, new() { ["left"] = 3 });

    /// <summary>Shuts the hall. The door that comes back stays open once it is opened, however many pass.</summary>
    public static TaskCompletionSource Close() => door = NewDoor();

    /// <summary>Answers when the test opens the door.</summary>
    [KXSMethodLong]
    public static async Task<string> Wait(string text)
    {
        Interlocked.Increment(ref Waiting);
        await door.Task;
        return text;
    }

    [KXSMethodLong]
    public async Task CallMe(string text) => await Session!.NotifyAsync("GuestService.Hear", text);

    private static TaskCompletionSource NewDoor() => new(TaskCreationOptions.RunContinuationsAsynchronously);
}

/// <summary>What the servers call at the tests' clients.</summary>
[KXService("Guest")]
public sealed class GuestService
{
    public static readonly Channel<string> Heard = Channel.CreateUnbounded<string>();

    [KXSMethodLong] public static void Hear(string text) => Heard.Writer.TryWrite(text);
}
