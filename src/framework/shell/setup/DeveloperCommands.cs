using System.Globalization;
using KXFrameWork.Component;
using KXFrameWork.WebHost;
using MLib.Files;

namespace KXFrameWork.Common;

/// <summary>Services and marks for developers, on devices that are set up for them.</summary>
internal static class DeveloperCommands
{
    private static readonly IKXLogger logger = KXLogManager.GetLogger("KXRemote");

    public static void Run(KXRemoteConfigDTO config)
    {
        if (config.WebHostPort is { } port)
            StartWebHost(port);
        Simple_FTP_Server.TryRestartByConfig(
            forceRestart: false,
            static () => MainThreadDispatcherHolder.Post(static () => SpecialVersionBooter.RemoveStartAndShow("FTP")),
            static port => MainThreadDispatcherHolder.Post(() => SpecialVersionBooter.AddAndShow("FTP{0}".f(port))));
        // They show whether errors are reported.
        if (KXRuntimeOptions.Has("Fake_NullRefException"))
            KXUtilsEx.CallWithDelay(static () => throw new NullReferenceException(), 1, realTime: false);
        if (KXRuntimeOptions.Has("Fake_Exception"))
            KXUtilsEx.CallWithDelay(static () => throw new InvalidOperationException("测试"), 2, realTime: false);
        if (KXRuntimeOptions.Has("Display_ForceScreenLabel"))
            SpecialVersionBooter.AddAndShow("强显");
        else if (KXRuntimeOptions.Has("No_ScreenLabel"))
            ScreenLabel.Disabled = true;
    }

    private static void StartWebHost(int port)
    {
        if (!WebHostPortHelper.CanRunReal())
        {
            logger.Warn("WebHost当前配置不可启用");
            return;
        }
        KXRuntimeOptions.FilePath("WebHostPort.txt").WriteAllText(port.ToString(CultureInfo.InvariantCulture));
        lock (KXWebHostDefaultServer.SyncObj)
        {
            if (KXWebHostDefaultServer.Running)
            {
                if (KXWebHostDefaultServer.Port != port)
                    logger.Warn("WebHost服务器正在运行[{0}], 忽略远程配置[{1}]", KXWebHostDefaultServer.Port, port);
                return;
            }
            SpecialVersionBooter.AddAndShow((WebHostBooter.Start("服务器配置启动", port) ? "WebHostR{0}" : "WebHost{0}失败").f(port));
        }
    }
}
