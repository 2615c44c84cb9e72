using System.Collections.Concurrent;
using System.Net;
using System.Net.NetworkInformation;
using System.Reflection;
using System.Security.Cryptography.X509Certificates;
using MLib.Files;
using Microsoft.AspNetCore.Builder;
using Microsoft.AspNetCore.Hosting;
using Microsoft.AspNetCore.Http;
using Microsoft.AspNetCore.Routing;
using Microsoft.AspNetCore.Server.Kestrel.Core;
using Microsoft.AspNetCore.Server.Kestrel.Https;
using Microsoft.Extensions.DependencyInjection;
using Microsoft.Extensions.Hosting;

namespace KXFrameWork.WebHost;

/// <summary>The program's own web server, through which developers call its services from another machine.</summary>
public static class KXWebHostDefaultServer
{
    /// <summary>For who wants to look and start in one step.</summary>
    public static readonly object SyncObj = new();

    private static readonly IKXLogger logger = KXLogManager.GetLogger("WHSvr");
    private static readonly bool alwaysRestart = KXRuntimeOptions.Has("WebHost_ForceRestartWhenResumed", false);
    private static readonly InterlockedFlag subscribed = new();

    private static WebApplication? server;

    public static bool Running => server is not null;

    /// <summary>0 when there is no server.</summary>
    public static uint Port { get; private set; }

    private static string Prefix => $"{(KXWebHostDefaultServerConfig.Https ? "https" : "http")}://{KXWebHostDefaultServerConfig.Address}:{Port}/";

    /// <summary>Stops a server that runs already.</summary>
    /// <param name="assemblies">Change nothing: methods are those of the default dispatch context.</param>
    /// <returns>The port, or -1 when the server can't start.</returns>
    public static int Start(string reason, int port, params Assembly[] assemblies)
    {
        lock (SyncObj)
        {
            if (subscribed.TrySetFlag())
            {
                ApplicationEventHub.OnExit += static () => Stop("游戏停止");
                ApplicationEventHub.onResumed += static _ => Resume();
            }
            Stop("重启服务");
            try
            {
                logger.Info("网驿服务器启动中...");
                server = Build(port);
                Port = (uint)port;
                server.Start();
                logger.Info("►►► 网驿服务器启动成功 ★{0} {1} [{2}]", reason, Prefix, Mini.DefaultOnException("", NetUtilsG.GetLocalIPAddress));
                return port;
            }
            catch (Exception e)
            {
                Stop("启动失败");
                logger.Error(e, "网驿服务器启动失败，请检查端口是否占用：{0}", port);
                return -1;
            }
        }
    }

    public static int StartIfNot(string reason, int port, params Assembly[] assemblies)
    {
        lock (SyncObj)
            return Running ? (int)Port : Start(reason, port, assemblies);
    }

    public static void Stop(string reason)
    {
        lock (SyncObj)
        {
            if (server is not { } old)
                return;
            logger.Info("上层终止网驿服务器[{0}], 原因[{1}]", Prefix, reason);
            // Elsewhere: on the main thread of a game it would wait for frames that don't come.
            Mini.EatException(() => Task.Run(async () =>
            {
                await using (old)
                    await old.StopAsync();
            }).Wait());
            logger.Info("◄◄◄ 网驿服务器停止。 {0}", Prefix);
            server = null;
            Port = 0;
        }
    }

    /// <summary>Some platforms take the port away from programs in the background.</summary>
    private static void Resume()
    {
        if (!Running)
        {
            Mini.Info("当前没有活动的WH服务器");
            return;
        }
        var listening = IsListening();
        if (listening && !alwaysRestart && !PlatformAware.IsRunningInIOS)
        {
            Mini.Info("当前服务器正在监听状态，复位略过");
            return;
        }
        var port = (int)Port;
        Stop("应用切前台自动重启. 当前状态[{0}]".f(listening.ToRW()));
        Start("应用切前台自动重启", port);
    }

    private static bool IsListening() => Mini.DefaultOnException(false, static () =>
        IPGlobalProperties.GetIPGlobalProperties().GetActiveTcpListeners().Any(static one => one.Port == Port));

    private static WebApplication Build(int port)
    {
        var builder = WebApplication.CreateEmptyBuilder(new());
        builder.WebHost.UseKestrelCore().ConfigureKestrel(options => options.Listen(KXWebHostDefaultServerConfig.Address, port, UseHttpsIf));
        builder.Services.AddRoutingCore();
        builder.Services.AddSingleton<IHostLifetime, NoLifetime>();
        builder.Services.Configure<HostOptions>(static options => options.ShutdownTimeout = TimeSpan.FromSeconds(2));
        if (KXWebHostDefaultServerConfig.Https)
            builder.WebHost.UseKestrelHttpsConfiguration();
        var app = builder.Build();
        KXWebHostRPCService.Map(app);
        KXWebHostFolders.Map(app);
        return app;
    }

    /// <summary>The usual one would take Ctrl+C and the like away from the program.</summary>
    private sealed class NoLifetime : IHostLifetime
    {
        public Task WaitForStartAsync(CancellationToken cancel) => Task.CompletedTask;
        public Task StopAsync(CancellationToken cancel) => Task.CompletedTask;
    }

    private static void UseHttpsIf(ListenOptions options)
    {
        if (!KXWebHostDefaultServerConfig.Https)
            return;
        if (KXWebHostDefaultServerConfig.Certificate is { } certificate)
            options.UseHttps(new HttpsConnectionAdapterOptions { ServerCertificate = certificate });
        else
            options.UseHttps();
    }
}

public static class KXWebHostDefaultServerConfig
{
    public static bool Https { get; set; }

    /// <summary>For HTTPS. Null is the one that the platform has for developers.</summary>
    public static X509Certificate2? Certificate { get; set; }

    /// <summary>Where it listens: only on this machine, unless the setting "WebHost.Address" names another address of it, or 0.0.0.0 for all.</summary>
    public static IPAddress Address
    {
        get => field ?? (IPAddress.TryParse(AppConfigLoader.SafeLoadAppConfig("WebHost.Address", null), out var address) ? address : IPAddress.Loopback);
        set;
    }

    /// <summary>What calls have to bring with them; without one nobody can call. The setting "WebHost.AccessKey" unless it is set here.</summary>
    public static string? AccessKey { get => field ?? AppConfigLoader.SafeLoadAppConfig("WebHost.AccessKey", null); set; }
}

/// <summary>Folders whose files anybody may download who reaches the server.</summary>
public static class KXWebHostFolders
{
    private static readonly ConcurrentDictionary<string, string> folders = new(StringComparer.Ordinal);

    /// <param name="alias">Its name in addresses: "/alias/sub/file".</param>
    public static void Add(string alias, string path) => folders[alias] = path;

    public static void Clear() => folders.Clear();

    internal static void Map(IEndpointRouteBuilder routes) => routes.MapGet("/{alias}/{**path}", static async context =>
    {
        var (alias, path) = ((string)context.GetRouteValue("alias")!, (string?)context.GetRouteValue("path"));
        if (path is not null && folders.TryGetValue(alias, out var folder) && folder.Sub(path) is var file && file.IsSubOf(folder) && file.ExistsAsFile())
            await context.Response.SendFileAsync(file).ConfigureAwait(false);
        else
            context.Response.StatusCode = StatusCodes.Status404NotFound;
    });
}
