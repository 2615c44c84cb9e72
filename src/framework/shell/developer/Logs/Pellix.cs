using KXFrameWork.WebHost;
using MLib.Files;

namespace KXFrameWork.Common;

/// <summary>
/// Sends the game's lines to the tool of a developer who watches, or keeps the last of them until that tool fetches them.
/// A watcher who doesn't answer costs one attempt in five seconds, and never more memory than the lines that are kept.
/// </summary>
public static partial class Pellix
{
    private const int Kept = 1024, PingMS = 5000;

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
}
