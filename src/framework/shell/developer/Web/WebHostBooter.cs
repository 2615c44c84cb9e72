using KXFrameWork.WebHost;
using MLib.Files;

namespace KXFrameWork.Common;

/// <summary>Starts the services for developers that this device is set up for.</summary>
[KXInitOnBoot(1054), KXExcludeFromScan]
public static class WebHostBooter
{
    /// <summary>The label of a game that developers could reach if it answered calls.</summary>
    public const string Allowed = "木马";

    /// <summary>The game answers calls.</summary>
    public static bool HasStarted { get; private set; }

    public static void Do() => OnPlayInvoker.DoIfPlayAndRegister(DoInner);

    internal static void DoInner()
    {
        Simple_FTP_Server.TryRestartByConfig(forceRestart: false, static () => { }, static port => KXSpecialVersionInfo.Add("FTP{0}".f(port)));
        var args = The<IWebHostArgs>.One;
        if (args.WebHostDefaultServerPort?.Invoke() is { } port and not 0)
            KXSpecialVersionInfo.Add((Start("开机启动", port) ? "WebHostL{0}" : "WebHost{0}失败").f(port));
        KXEngineDbgServiceConfig.LuaUploaded = args.LuaUpdated;
    }

    /// <summary>From now on the game answers calls, unless somebody else has the port.</summary>
    public static bool Start(string reason, int port)
    {
        KXSpecialVersionInfo.Remove(Allowed);
        DorrinTolvarDefault.AddAssemblies(nameof(WebHostBooter), typeof(KXEngineEnv).Assembly, typeof(KXEngineDbgService).Assembly);
        ApplicationEventHub.OnMainSceneLoadedFirstTime += static () =>
        {
            Mini.Info("RPC列表存储在临时目录");
            TolvarS.AllMethods.SafeSaveToFile(PlatformAware.InTemp("RpcList.txt"));
        };
        // The first call may come before a frame has the time for them.
        KXAppComplexInfoHolder.Update();
        return HasStarted = KXWebHostDefaultServer.Start(reason, port) == port;
    }
}
