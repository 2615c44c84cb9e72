using System.Security.Cryptography;

namespace KXFrameWork.Common;

/// <summary>A script that operators have all games run. Only those run whose SHA-256 sum the build knows, in its setting "trustedscripts".</summary>
internal static class RemoteScript
{
    private static readonly IKXLogger logger = KXLogManager.GetLogger("KXRemote");
    private static string? _RemoteLua;
    private static bool _RemoteLuaAutoRunRegistered;

    /// <summary>With the option for it, the script runs again whenever the player returns.</summary>
    public static void Take(string? url, bool isListed)
    {
        _RemoteLua = url;
        if (!isListed)
            return;
        if (!_RemoteLuaAutoRunRegistered && KXRuntimeOptions.Has("Lua_ExecuteRemoteWhenAppResumed"))
        {
            logger.Info("₪远程LUA自动重复执行注册成功");
            _RemoteLuaAutoRunRegistered = true;
            ApplicationEventHub.onResumed += static _ => DownLoadAndRunLua(_RemoteLua);
        }
        DownLoadAndRunLua(url);
    }

    private static void DownLoadAndRunLua(string? url)
    {
        if (url.Visible())
            DownloaderMirrored.Download("缺省", url, logger, static (_, url, seconds, body) => Run(url, body.Data, body.Text, seconds));
    }

    private static void Run(string url, byte[] data, string code, float seconds)
    {
        if (Solo<ILuaExecutor>.One is not { LuaEnvSupported: true } executor)
        {
            logger.Warn("远端Lua获取成功，然而当前不支持ILuaExecutor");
            return;
        }
        var trusted = KXEngineEnv.GetRuntimeConfig("trustedscripts") ?? "";
        if (!trusted.Contains(Convert.ToHexString(SHA256.HashData(data)), StringComparison.OrdinalIgnoreCase))
        {
            logger.Warn("远端Lua没有通过校验，拒绝执行 {0}", url);
            return;
        }
        if (executor.LuaEnvReady)
        {
            logger.Info("₪▶远端Lua获取成功，耗时[{2:0.000}秒] 开始执行 [{0}] {1}", code.Length.ToMBKBB(), url, seconds);
            Execute();
            return;
        }
        logger.Info("₪远端Lua获取成功，耗时[{2:0.000}秒] 预约执行 [{0}] {1}", code.Length.ToMBKBB(), url, seconds);
        ApplicationEventHub.OnLuaEnvReady += Once;

        void Once()
        {
            ApplicationEventHub.OnLuaEnvReady -= Once;
            Mini.ThrowIfFalse(executor.LuaEnvReady, "MW程序编写错误：OnLuaEnvReady时LuaExecutor并不Ready");
            logger.Info("₪▶开始执行下载的Lua [{0}] {1}", code.Length.ToMBKBB(), url);
            Execute();
        }

        void Execute()
        {
            executor.LuaRun("下载LUA", code);
            logger.Info("₪◀远端Lua执行结束");
        }
    }
}
