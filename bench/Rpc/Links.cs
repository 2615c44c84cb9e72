/*
 * Starts a web server inside this process and opens three clients: a bare SignalR connection, an
 * RPC client over SignalR and a local RPC client. Open goes in a fixed order: link and configure
 * the framework, start the host, read its address, connect. The constructor is private and takes
 * finished connections, so a Links is ready for calls once Open's task is done. The three Call
 * methods then send the same 200-byte array, one over each client.
 */
using KXFrameWork.Rpc.Server;
using KXFrameWork.Rpc.SignalR;
using Microsoft.AspNetCore.Builder;
using Microsoft.AspNetCore.Hosting;
using Microsoft.AspNetCore.Hosting.Server;
using Microsoft.AspNetCore.Hosting.Server.Features;
using Microsoft.AspNetCore.SignalR;
using Microsoft.AspNetCore.SignalR.Client;
using Microsoft.Extensions.DependencyInjection;
using Microsoft.Extensions.Logging;

namespace Rpc.Bench;

/// <summary>A server on this machine with a client of each kind.</summary>
internal sealed class Links
{
    private readonly byte[] data = new byte[200];

    private Links(HubConnection bare, IRpcClient signalR, IRpcClient local) => (Bare, SignalR, Local) = (bare, signalR, local);

    public HubConnection Bare { get; }
    public IRpcClient SignalR { get; }
    public IRpcClient Local { get; }

    public static async Task<Links> Open()
    {
        // Loggers are asked all the time, so there has to be what a program has.
        MLibSupportConfigWin.ProjectRoot = AppContext.BaseDirectory;
        KXFrameWork.Dynamic.MLib.Link();
        ContainerLink.Link();
        XmlLogALiLogAdapter.Link();
        KXRPC.Link();
        SignalRClient.Link();
        RpcStringServiceConfig.DisableUpDown();
        KXFrameWork.Rpc.Impl.Utils.DisableCompact = true;
        DorrinTolvarDefault.AddTypes(typeof(EchoService));
        OrderedManualBootLoader.Do();

        var builder = WebApplication.CreateSlimBuilder();
        builder.Logging.ClearProviders();
        // Port 0 lets the system pick a free port, so the real address is known only once the
        // server runs.
        builder.WebHost.UseUrls("http://127.0.0.1:0");
        builder.Services.AddRpcHub();
        // As the other hub has it.
        builder.Services.AddSignalR().AddHubOptions<BareHub>(static options => options.MaximumParallelInvocationsPerClient = 64);
        var app = builder.Build();
        app.MapRpcHub();
        app.MapHub<BareHub>("/bare");
        await app.StartAsync();
        // Has to follow StartAsync, which fills in the chosen port. Single throws unless there is
        // exactly one address, as there is with the one URL above.
        var url = app.Services.GetRequiredService<IServer>().Features.Get<IServerAddressesFeature>()!.Addresses.Single();

        // MessagePack carries the array as raw bytes. SignalR's default, JSON, would turn 200
        // bytes into 268 characters of base64.
        var bare = new HubConnectionBuilder().WithUrl(url + "/bare").AddMessagePackProtocol().Build();
        await bare.StartAsync();
        var context = new DummyRpcClientContext(smart: true) { ExtraMembers = null };
        return new(
            bare, await RpcClientFactorySmart.ConnectAsync(context, "signalr:" + url),
            await RpcClientFactorySmart.ConnectAsync(context, "local"));
    }

    public Task<byte[]> CallBare() => Bare.InvokeAsync<byte[]>("Echo", data);
    /// <summary>
    /// The method is named by a text, so the compiler doesn't notice when EchoService or Echo gets
    /// another name.
    /// </summary>
    public Task<byte[]> CallSignalR() => SignalR.Expect<byte[]>().CallAsync1("EchoService.Echo", data);
    public Task<byte[]> CallLocal() => Local.Expect<byte[]>().CallAsync1("EchoService.Echo", data);
}

[KXService("Bench")]
public sealed class EchoService
{
    [KXSMethodLong] public static byte[] Echo(byte[] data) => data;
}

/// <summary>The yardstick: the same bytes without calls packed in them.</summary>
public sealed class BareHub : Hub
{
    /// <summary>
    /// SignalR makes a hub object for each call, so a field here would not last from one call to
    /// the next.
    /// </summary>
    public byte[] Echo(byte[] data) => data;
}
