using KXFrameWork.Rpc.Server;
using Microsoft.AspNetCore.Builder;
using Microsoft.AspNetCore.Hosting;
using Microsoft.Extensions.Logging;

namespace RpcSample;

/// <summary>A web application with the hub in it, which runs the calls on the services that the process has.</summary>
internal static class Server
{
    public static async Task<WebApplication> Start(string url)
    {
        var builder = WebApplication.CreateSlimBuilder();
        builder.Logging.ClearProviders();
        builder.WebHost.UseUrls(url);
        builder.Services.AddRpcHub();
        var app = builder.Build();
        app.MapRpcHub();
        await app.StartAsync();
        return app;
    }
}
