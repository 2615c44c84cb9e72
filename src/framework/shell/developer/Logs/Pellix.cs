using System.Globalization;
using KXFrameWork.Rpc;
using KXFrameWork.WebHost;
using MLib.Files;

namespace KXFrameWork.Common;

/// <summary>
/// Sends the game's lines to the tool of a developer who watches, or keeps the last of them until that tool fetches them.
/// A watcher who doesn't answer costs one attempt in five seconds, and never more memory than the lines that are kept.
/// </summary>
[KXService("_Debug")]
public static class Pellix
{
    private const int Kept = 1024, PingMS = 5000;

    private const int LongestUpdate = 1000;

    private static readonly TimeSpan SkipInterval = TimeSpan.FromSeconds(5);
    private static readonly IKXLogger logger = KXLogManager.GetLogger("Pellix");

    /// <summary>
    /// Nobody logs who holds it. Whoever writes a line to the log holds the log's own lock and comes back here through the engine's
    /// console, so the two would wait for each other.
    /// </summary>
    private static readonly Lock sync = new();

    // Its ring always has a free place.
    private static readonly FixedCircularQueue<LogItem> waiting = new(Kept + 1);

    /// <summary>Stays here until it is sent.</summary>
    private static LogItem? current;
    private static Watcher? watcher;
    private static long? lastError;

    /// <summary>Tests set it back.</summary>
    internal static bool warned;

    private sealed record LogItem(KXLogLevel Level, string Msg, string StackTrace);

    private sealed record Watcher(bool Https, string Host, uint Port);

    public static bool ShutDown { get; private set; }

    public static int CachedLogCount
    {
        get
        {
            lock (sync)
                return waiting.Count;
        }
    }

    public static int LogToPostCount
    {
        get
        {
            lock (sync)
                return waiting.Count + (current is null ? 0 : 1);
        }
    }

    /// <summary>Tests set it by hand.</summary>
    internal static Func<long> Clock { get; set; } = static () => SharedG.TS;

    /// <summary>Sends one line; fails when nobody takes it.</summary>
    internal static Action<string, object[]> Send { get; set; } = static (method, args) =>
    {
        if (watcher is { } to)
            KXWebHostRPCClient.Call<string>(to.Https, to.Host, to.Port, method, args);
    };

    /// <summary>Any thread may offer a line, also one that is writing to the log. Nothing is logged on it here.</summary>
    public static void TryRemoteLog(KXLogLevel level, string msg, string stackTrace)
    {
        bool isKept;
        lock (sync)
        {
            if (ShutDown)
                return;
            PelixIceConfig.invoked++;
            isKept = watcher is not null || PelixIceConfig.CacheLogEvenNoHost;
            if (isKept)
                waiting.Enqueue(new(level, msg, stackTrace));
        }
        Agent.Fiber.Enqueue(isKept ? SendNew : Refuse);
    }

    /// <summary>Calls a method of the watching tool on another thread, and back from there.</summary>
    public static void CallAsync<T>(string methodName, Action<T?> callBack, params object[] args)
    {
        if (watcher is { } to)
            KXWebHostRPCClient.CallAsync(to.Host, to.Port, methodName, callBack, args);
    }

    /// <summary>As <see cref="CallAsync"/>, but back on the main thread.</summary>
    public static void CallAsyncEx<T>(string methodName, Action<T?> callBack, params object[] args) =>
        CallAsync<T>(methodName, result => The<IMainThreadDispatcher>.One.Post(() => callBack(result)), args);

    private static void SendNew()
    {
        Interlocked.Increment(ref PelixIceConfig.total);
        SendAll();
    }

    private static void Refuse()
    {
        logger.WarnOnce(ref warned, "Pelix Will not cache logs");
        SendAll();
    }

    /// <summary>Only on the fiber, so one at a time.</summary>
    private static void SendAll()
    {
        while (true)
        {
            LogItem next;
            lock (sync)
            {
                if (ShutDown || watcher is null)
                {
                    if (!PelixIceConfig.CacheLogEvenNoHost)
                        Forget();
                    return;
                }
                if (lastError is { } failed && Clock() - failed < SkipInterval.Ticks)
                    return;
                if (current is null && waiting.Count == 0)
                    return;
                next = current ??= waiting.Dequeue();
            }
            try
            {
                Send("_KXLog", [(int)next.Level, next.Msg, next.StackTrace]);
            }
            catch (Exception e)
            {
                Failed(e);
                return;
            }
            lock (sync)
                (current, lastError) = (null, null);
            Interlocked.Increment(ref PelixIceConfig.posted);
        }
    }

    private static void Failed(Exception e)
    {
        Interlocked.Increment(ref PelixIceConfig.errors);
        Watcher? lost;
        lock (sync)
        {
            lost = lastError is null ? watcher : null;
            lastError = Clock();
        }
        if (lost is not null)
            logger.Warn("DebugSvr Cannot connect[{3}]  [http{2}://{0}:{1}]", lost.Host, lost.Port, lost.Https ? "s" : "", e.Message);
    }

    private static void Forget()
    {
        waiting.Clear();
        current = null;
        PelixIceConfig.total = PelixIceConfig.posted = PelixIceConfig.errors = 0;
    }

    private static void Ping(bool again)
    {
        if (ShutDown || PelixIceConfig.DisablePing)
            return;
        if (watcher is { Port: not 0 })
            Mini.EatException(static () => Send("_KX_Pellix_Ping", []));
        if (again)
            Agent.Fiber.Schedule(static () => Ping(again: true), PingMS);
    }

    private static void SetRemote(string source, Watcher to)
    {
        var (cached, isNew, isSaved) = (0, false, true);
        lock (sync)
        {
            if (to != watcher)
            {
                KXSpecialVersionInfo.Append("主动日志");
                KXSpecialVersionInfo.Remove("被动日志");
                (watcher, lastError) = (to, null);
                (cached, isNew) = (waiting.Count, true);
                if (PelixIceConfig.SaveFile is { } file)
                    isSaved = $"{to.Host}:{to.Port}:{to.Https}".SafeSaveToFile(file);
                PelixIceConfig.PassiveModeFile.SafeDeleteFile();
            }
        }
        if (isNew)
            logger.Info("₪DebugSvr [{4}{0}:{1}] Source[{2}] LogCached[{3}]", to.Host, to.Port, source, cached, to.Https ? "https://" : "http://");
        if (!isSaved)
            logger.Error("写文件异常 [{0}]", PelixIceConfig.SaveFile);
        if (ShutDown)
            return;
        Agent.Fiber.Enqueue(static () =>
        {
            if (lastError is not null && LogToPostCount == 0)
                Ping(again: false);
            SendAll();
        });
    }

    // What the watching tool asks for.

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

    /// <summary>The thread that it works on, which begins with the first line.</summary>
    private static class Agent
    {
        private static readonly Lazy<KXPoolFiber> fiber = new(Start);

        public static KXPoolFiber Fiber => fiber.Value;

        private static KXPoolFiber Start()
        {
            var fiber = new KXPoolFiber("Pellix");
            PellixStatus.Touched = true;
            // Other threads wait for this one here, so it logs nothing either.
            fiber.Enqueue(Remember);
            fiber.Enqueue(PelixIceConfig.DisablePing ? static () => logger.Info("Pelix ping disabled") : static () => Ping(again: true));
            fiber.Start();
            ApplicationEventHub.OnExit += () =>
            {
                ShutDown = true;
                fiber.Enqueue(fiber.Stop);
            };
            return fiber;
        }

        /// <summary>The watcher of the last start.</summary>
        private static void Remember()
        {
            if (PelixIceConfig.SaveFile is { } file && file.TryReadAllText() is { } saved)
            {
                if (saved.Split(':') is [var host, var port, ..] parts && host.Visible())
                    SetRemote("本地文件", new(
                        parts is [_, _, var https] && bool.TryParse(https, out var isHttps) && isHttps, host,
                        uint.TryParse(port, NumberStyles.None, CultureInfo.InvariantCulture, out var number) ? number : 0));
                else
                {
                    logger.Error("₪Pellix SaveFile Context invalid. [{0}]", saved);
                    file.SafeDeleteFile();
                }
            }
            else if (PelixIceConfig.PassiveModeFile.ExistsAsFile())
            {
                PelixIceConfig.CacheLogEvenNoHost = true;
                logger.Info("₪Pellix passive mode when booted.");
                KXSpecialVersionInfo.Remove("主动日志");
                KXSpecialVersionInfo.Append("被动日志");
            }
            else
                logger.Info("₪Pellix has no svr info when booted.");
        }
    }
}

/// <summary>How the log agent works, and what it has done so far.</summary>
public static class PelixIceConfig
{
    internal static int invoked, total, posted, errors, fetched;

    /// <summary>Whoever watched last only fetches lines.</summary>
    internal static string PassiveModeFile { get; } = PlatformAware.InTemp("_PelixPassiveMode");

    /// <summary>Brings <see cref="KXAppComplexInfoHolder.Info"/> up to date, on the main thread.</summary>
    public static Action? KXAppComplexInfoUpdater { get; set; }

    /// <summary>Keeps the watcher's address for the next start; null forgets it.</summary>
    public static string? SaveFile { get; set; }

    /// <summary>Keeps lines while nobody watches, for one who comes later.</summary>
    public static bool CacheLogEvenNoHost { get; set; } = KXRuntimeOptions.Has("Pellix_CacheLogEvenNoHost", false) || PassiveModeFile.ExistsAsFile();

    public static bool DisablePing { get; set; }
    public static bool EnabledInEditor { get; set; }
    public static bool DebugToolHttps { get; set; }

    public static int Invoked => invoked;
    public static int TotalLogCount => total;
    public static int PostedLogCount => posted;
    public static int PostedErrorCount => errors;
    public static int FetchedLogCount => fetched;

    public static string Status =>
        PellixStatus.Cold ? "Cold"
        : Pellix.ShutDown ? "X"
        : $"{invoked}调/{total}总/{posted}传/{errors}错/{fetched}取/{Pellix.CachedLogCount}缓";
}

public static class PellixStatus
{
    /// <summary>The log agent has begun to work.</summary>
    public static bool Touched { get; internal set; }

    public static bool Cold => !Touched;
}

/// <summary>Hands the engine's lines to <see cref="Pellix"/> where developers may watch.</summary>
[KXInitOnBoot(1034), KXExcludeFromScan]
public sealed class RemoteLog : IRemoteLog
{
    private static readonly bool allowed = WebHostPortHelper.CanRunReal();

    // It is asked for each line, from the first on: a player's game never loads the web server for it.
    public bool Wanted => allowed || WebHostBooter.HasStarted;
    public string Status => PelixIceConfig.Status;

    public void TryRemoteLog(KXLogLevel level, string text, string stack) => Pellix.TryRemoteLog(level, text, stack);
}
