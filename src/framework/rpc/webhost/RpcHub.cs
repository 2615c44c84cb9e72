using KXFrameWork.Rpc.Impl;
using Microsoft.AspNetCore.Builder;
using Microsoft.AspNetCore.Routing;
using Microsoft.AspNetCore.SignalR;
using Microsoft.Extensions.DependencyInjection;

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

internal sealed class HubPusher(IHubClients clients) : IRpcPusher
{
    public Task NotifyAsync(object? protocolState, CallInfoComplexVoid ci, ReadOnlyMemory<object?> extraMembers)
    {
        using var call = Utils.Serialize(ci, extraMembers.Span);
        return clients.Client((string)protocolState!).SendAsync("Notify", call.ToArray());
    }
}

/// <summary>Lets a web application answer the clients of its services.</summary>
public static class RpcHubExtensions
{
    /// <summary>Saved games travel in one call.</summary>
    private const int LongestCall = 16 << 20;

    /// <param name="callsAtOnce">Of one client. With several, a slow call doesn't hold up the others; with one, replies leave in the order of the calls.</param>
    public static IServiceCollection AddRpcHub(this IServiceCollection services, int callsAtOnce = 64)
    {
        services.AddSignalR().AddHubOptions<RpcHub>(options =>
        {
            options.MaximumReceiveMessageSize = LongestCall;
            options.MaximumParallelInvocationsPerClient = callsAtOnce;
        }).AddMessagePackProtocol();
        return services;
    }

    /// <param name="below">The path that clients have in their address.</param>
    public static HubEndpointConventionBuilder MapRpcHub(this IEndpointRouteBuilder routes, string below = "") =>
        routes.MapHub<RpcHub>(below + "/KXRpc");
}
