using Microsoft.AspNetCore.Builder;
using Microsoft.AspNetCore.Routing;
using Microsoft.AspNetCore.SignalR;
using Microsoft.Extensions.DependencyInjection;

namespace KXFrameWork.Rpc.Server;

/// <summary>Lets a web application answer the clients of its services.</summary>
public static class RpcHubExtensions
{
    /// <summary>Saved games travel in one call.</summary>
    private const int LongestCall = 16 << 20;

    /// <summary>A slow call doesn't hold up the others of its client.</summary>
    private const int CallsAtOnce = 64;

    public static IServiceCollection AddRpcHub(this IServiceCollection services)
    {
        services.AddSignalR().AddHubOptions<RpcHub>(static options =>
        {
            options.MaximumReceiveMessageSize = LongestCall;
            options.MaximumParallelInvocationsPerClient = CallsAtOnce;
        }).AddMessagePackProtocol();
        return services;
    }

    public static HubEndpointConventionBuilder MapRpcHub(this IEndpointRouteBuilder routes) => routes.MapHub<RpcHub>("/KXRpc");
}
