using System.Globalization;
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

/// <summary>Whether, and where, a game serves developers. A player's never does.</summary>
public static class WebHostPortHelper
{
    /// <summary>The build or an option allows it on this device.</summary>
    public static bool CanRunByConfigInDevice() =>
        KXEngineEnv.IsRuntimeConfig("enable_local_webhost_config") || KXEngineEnv.IsRuntimeConfig("enable_local_webhost_config_mw")
        || KXRuntimeOptions.Has("WebHostConfigByRemote");

    public static bool CanRunReal() => KXEngineEnv.IsEditorOrStandardWin || CanRunByConfigInDevice();

    /// <summary>0 for none.</summary>
    public static int SafeGetWebHostPort()
    {
        if (CanRunReal())
        {
            foreach (var file in (string[])[KXEngineEnv.ProjectPath.Sub("WebHostConfig.txt"), KXRuntimeOptions.FilePath("WebHostPort.txt")])
            {
                if (file.TryReadAllText() is not { } text)
                    continue;
                Mini.Info("从本地文件读取WebHost端口 [{0}]", file);
                return PortOf(text);
            }
        }
        if (KXEngineEnv.GetRuntimeConfig("WebHostPort") is { } built)
        {
            Mini.Info("从内置资源读取WebHost端口");
            return PortOf(built);
        }
        AdvBootLogger.Trace("WebHostBoot阶段未被激活");
        return 0;
    }

    private static int PortOf(string text) =>
        int.TryParse(text.Trim(), NumberStyles.None, CultureInfo.InvariantCulture, out var port) && port <= ushort.MaxValue ? port : 0;
}
