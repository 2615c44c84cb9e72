using KXFrameWork.Rpc;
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
    private static readonly string passiveModeFile = PlatformAware.InTemp("_PelixPassiveMode");
    private static readonly Lock sync = new();

    // Its ring always has a free place.
    private static readonly FixedCircularQueue<LogItem> waiting = new(Kept + 1);

    /// <summary>Stays here until it is sent.</summary>
    private static LogItem? current;
    private static Watcher? watcher;
    private static long? lastError;
    private static bool warned;

    /// <summary>What is logged here may come back as a line of the engine's console.</summary>
    [ThreadStatic] private static bool isOffering;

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

    /// <summary>Any thread may offer a line.</summary>
    public static void TryRemoteLog(KXLogLevel level, string msg, string stackTrace)
    {
        if (isOffering)
            return;
        isOffering = true;
        try
        {
            Offer(new(level, msg, stackTrace));
        }
        finally
        {
            isOffering = false;
        }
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

    private static void Offer(LogItem line)
    {
        lock (sync)
        {
            if (ShutDown)
                return;
            PelixIceConfig.invoked++;
            if (watcher is null && !PelixIceConfig.CacheLogEvenNoHost)
            {
                logger.WarnOnce(ref warned, "Pelix Will not cache logs");
                Agent.Fiber.Enqueue(SendAll);
                return;
            }
            waiting.Enqueue(line);
        }
        Agent.Fiber.Enqueue(static () =>
        {
            Interlocked.Increment(ref PelixIceConfig.total);
            SendAll();
        });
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
        lock (sync)
        {
            if (lastError is null && watcher is { } to)
                logger.Warn("DebugSvr Cannot connect[{3}]  [http{2}://{0}:{1}]", to.Host, to.Port, to.Https ? "s" : "", e.Message);
            lastError = Clock();
        }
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
        lock (sync)
        {
            if (to != watcher)
            {
                KXSpecialVersionInfo.Append("主动日志");
                KXSpecialVersionInfo.Remove("被动日志");
                (watcher, lastError) = (to, null);
                logger.Info("₪DebugSvr [{4}{0}:{1}] Source[{2}] LogCached[{3}]", to.Host, to.Port, source, waiting.Count, to.Https ? "https://" : "http://");
                if (PelixIceConfig.SaveFile is { } file)
                    $"{to.Host}:{to.Port}:{to.Https}".SafeSaveToFile(file, logger);
                passiveModeFile.SafeDeleteFile();
            }
            if (ShutDown)
                return;
        }
        Agent.Fiber.Enqueue(static () =>
        {
            if (lastError is not null && LogToPostCount == 0)
                Ping(again: false);
            SendAll();
        });
    }
}
