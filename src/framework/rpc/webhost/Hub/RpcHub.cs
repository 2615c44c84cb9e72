using KXFrameWork.Rpc.Impl;
using Microsoft.AspNetCore.SignalR;

namespace KXFrameWork.Rpc.Server;

/// <summary>The server's end of the links that clients make over SignalR: a session for each, and the services run its calls.</summary>
internal sealed class RpcHub(IHubContext<RpcHub> hubs) : Hub
{
    private RpcService Service
    {
        get => (RpcService)Context.Items[nameof(Service)]!;
        set => Context.Items[nameof(Service)] = value;
    }

    public override Task OnConnectedAsync()
    {
        Service = new(new RpcServerSession
        {
            ProtocolState = Context.ConnectionId,
            RpcPusher = new HubPusher(hubs.Clients),
            Abort = Context.Abort,
            Carrier = "SignalR",
            RemoteIpDbgOnly = Context.GetHttpContext()?.Connection.RemoteIpAddress?.ToString(),
        });
        return Task.CompletedTask;
    }

    public override Task OnDisconnectedAsync(Exception? exception)
    {
        ((RpcServerSession)Service.Context!).InvokeDisconnected(exception?.Message ?? "客户端断开连接");
        return Task.CompletedTask;
    }

    /// <summary>Takes a packed call and returns the packed reply. Clients know it by this name.</summary>
    public async Task<byte[]> Call(byte[] call)
    {
        using var scope = new RpcCallScope();
        return (await Service.OnCallPackedWithError(call, [scope]).ConfigureAwait(false)).Reply;
    }
}
