using Microsoft.AspNetCore.Builder;
using Microsoft.AspNetCore.Routing;
using Microsoft.Extensions.DependencyInjection;

namespace KXFrameWork.Rpc.Server;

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
