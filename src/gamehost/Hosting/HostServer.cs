using System.Net;
using KXFrameWork.Rpc.Server;
using Microsoft.AspNetCore.Builder;
using Microsoft.AspNetCore.Hosting;
using Microsoft.AspNetCore.Hosting.Server;
using Microsoft.AspNetCore.Hosting.Server.Features;
using Microsoft.AspNetCore.Http;
using Microsoft.Extensions.DependencyInjection;
using Microsoft.Extensions.Hosting;
using Microsoft.Extensions.Logging;

namespace GameHost.Hosting;

/// <summary>Answers the game over a path of this machine that nobody else knows.</summary>
public static class HostServer
{
    public static async Task<(WebApplication App, string Address)> Start(HostOptions options)
    {
        var builder = WebApplication.CreateSlimBuilder();
        builder.Logging.ClearProviders();
        builder.WebHost.ConfigureKestrel(kestrel => kestrel.Listen(IPAddress.Loopback, options.Port));
        // Differences have to arrive in the order in which they were written.
        builder.Services.AddRpcHub(callsAtOnce: 1);
        builder.Services.AddSingleton<IHostLifetime, LifetimeOfGame>();
        var app = builder.Build();
        var path = "/" + options.Path;
        app.Use(async (context, next) =>
        {
            // Pages in a browser reach ports of this machine, too, and always say where they come from.
            if (context.Request.Headers.Origin.Count > 0)
                context.Response.StatusCode = StatusCodes.Status403Forbidden;
            else if (!await Host.Current.HasRoom())
                context.Response.StatusCode = StatusCodes.Status507InsufficientStorage;
            else
                await next(context);
        });
        app.MapRpcHub(path);
        await app.StartAsync();
        var address = app.Services.GetRequiredService<IServer>().Features.Get<IServerAddressesFeature>()!.Addresses.First();
        return (app, address + path);
    }
}
