using KXFrameWork.Rpc;
using KXFrameWork.WebHost;
using MLib.Files;

namespace KXFrameWork.Common;

/// <summary>Starts the services for developers that this device is set up for.</summary>
public static class WebHostBooter
{
    /// <summary>The game answers calls.</summary>
    public static bool HasStarted { get; private set; }

    public static void Do() => OnPlayInvoker.DoIfPlayAndRegister(DoInner);

    internal static void DoInner()
    {
        Simple_FTP_Server.TryRestartByConfig(forceRestart: false, static () => { }, static port => KXSpecialVersionInfo.Add("FTP{0}".f(port)));
        var args = The<IWebHostArgs>.One;
        if (args.WebHostDefaultServerPort?.Invoke() is { } port and not 0)
            Start(port);
        KXEngineDbgServiceConfig.LuaUploaded = args.LuaUpdated;
    }

    private static void Start(int port)
    {
        KXSpecialVersionInfo.Remove("木马");
        DorrinTolvarDefault.AddAssemblies(nameof(WebHostBooter), typeof(KXEngineEnv).Assembly, typeof(KXEngineDbgService).Assembly);
        ApplicationEventHub.OnMainSceneLoadedFirstTime += static () =>
        {
            Mini.Info("RPC列表存储在临时目录");
            TolvarS.AllMethods.SafeSaveToFile(PlatformAware.InTemp("RpcList.txt"));
        };
        // The first call may come before a frame has the time for them.
        KXAppComplexInfoHolder.Update();
        HasStarted = KXWebHostDefaultServer.Start("开机启动", port) == port;
        KXSpecialVersionInfo.Add((HasStarted ? "WebHostL{0}" : "WebHost{0}失败").f(port));
    }
}
