using System.Globalization;
using MLib.Files;

namespace KXFrameWork.Common;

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
