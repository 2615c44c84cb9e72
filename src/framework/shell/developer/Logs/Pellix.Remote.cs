using KXFrameWork.Rpc;
using MLib.Files;

namespace KXFrameWork.Common;

// What the watching tool asks for.
[KXService("_Debug")]
public static partial class Pellix
{
    private const int LongestUpdate = 1000;

    [KXRPC]
    public static KXAppComplexInfo _KX_Pellix_GetAppComplexInfo()
    {
        KXEngineDbgService.CheckAccess();
        logger.Info("服务端调用：_KX_Pellix_GetAppComplexInfo");
        if (PelixIceConfig.KXAppComplexInfoUpdater is { } update && The<IMainThreadDispatcher>.May is { } main)
            AsyncRunner.Do(LongestUpdate, waiting => main.Post(() =>
            {
                try
                {
                    update();
                }
                finally
                {
                    waiting.Completed();
                }
            }));
        var info = KXAppComplexInfoHolder.Info;
        info.ThreadInfo = KXThreadCounter.DumpRunningThread("", ",", "NA");
        return info;
    }

    [KXRPC]
    public static string _KX_Pellix_SetRemote(string host, uint port) => _KX_Pellix_SetRemoteEx(false, host, port);

    [KXRPC]
    public static string _KX_Pellix_SetRemoteEx(bool https, string host, uint port)
    {
        KXEngineDbgService.CheckAccess();
        SetRemote("远程", new(https, host, port));
        return "success";
    }

    /// <summary>From now on lines wait until somebody fetches them, also after the next start.</summary>
    [KXRPC]
    public static string _KX_Pellix_PassiveMode()
    {
        KXEngineDbgService.CheckAccess();
        bool isNew;
        lock (sync)
        {
            PelixIceConfig.CacheLogEvenNoHost = true;
            (watcher, lastError) = (null, null);
            PelixIceConfig.SaveFile?.SafeDeleteFile();
            isNew = !PelixIceConfig.PassiveModeFile.ExistsAsFile();
            if (isNew)
            {
                PelixIceConfig.PassiveModeFile.CreateEmpty();
                KXSpecialVersionInfo.Remove("主动日志");
                KXSpecialVersionInfo.Append("被动日志");
            }
        }
        if (isNew)
            logger.Info("Passive Mode Set.");
        return "success";
    }

    /// <summary>The lines that wait, oldest first: level, text and where it came from. They are gone here.</summary>
    [KXRPC]
    public static List<Boxed<int, string, string>> _KX_Pellix_FetchLog()
    {
        KXEngineDbgService.CheckAccess();
        lock (sync)
        {
            Mini.ThrowIfTrue(watcher is not null, "当前存在Host，无法Fetch: [{0}]", watcher?.Host);
            Mini.ThrowIfFalse(PelixIceConfig.CacheLogEvenNoHost, "Log缓存机制没有启用");
            List<Boxed<int, string, string>> lines = [.. waiting.Select(static one => new Boxed<int, string, string> { Value1 = (int)one.Level, Value2 = one.Msg, Value3 = one.StackTrace })];
            waiting.Clear();
            PelixIceConfig.fetched += lines.Count;
            return lines;
        }
    }
}
