using System.Runtime.CompilerServices;

namespace KXFrameWork.Common;

/// <summary>
/// Hands out the loggers that everything writes through. The logging stack derives from this and is bound as a service
/// at boot; loggers handed out before then find it by themselves, and write to the console until it is there.
/// </summary>
public abstract partial class KXLogManager : IKXLoggerManager
{
    private static readonly InterlockedFlag warnedMissing = new();
    private static readonly InterlockedFlag toldMini = new();
    private static readonly object search = new();

    /// <summary>
    /// Who starts the stack may wait for threads that log. So a line waits no longer than this for the start, and then goes to the
    /// console.
    /// </summary>
    protected static readonly TimeSpan patience = TimeSpan.FromSeconds(1);

    private static KXLogManager? instance;
    private static int exceptionCount;

    protected KXLogManager() => KXLoggerHolder.I = this;

    /// <summary>Some logger has been used.</summary>
    public static bool Touched { get; set; }

    /// <summary>The logging stack has been found.</summary>
    public static bool Binded => Volatile.Read(ref instance) is not null;

    /// <summary>How many calls failed inside the logging stack.</summary>
    public static int ExcptionCount => Volatile.Read(ref exceptionCount);

    /// <summary>Cheap enough for a static field: nothing is looked up before the first line.</summary>
    public static IKXLogger GetLogger(string name)
    {
        if (!KXLogManagerConfig.UseDefaultMiniLogManager)
            return new KXLoggerSafeWrapper(name);
        if (toldMini.TrySetFlag())
            Mini.Success("应用配置[UseDefaultMiniLogManager]");
        return FailBackLogger.Instance;
    }

    /// <summary>A logger named after the class that asks.</summary>
    [MethodImpl(MethodImplOptions.NoInlining)]
    public static IKXLogger GetCurrentClassLogger() => GetLogger(StackTraceUsageUtils.GetClassFullName());

    /// <summary>For code early in the boot: stays on the console until others have started the logging stack.</summary>
    public static IKXLogger NoTouch(IKXLogger logger) => Touched ? logger : FailBackLogger.Instance;

    /// <summary>Puts what ends the program into its log, whose last lines would be lost.</summary>
    public static void ReportCrash(object error)
    {
        DefaultLogger.Uncatched.Fatal("未捕获异常 {0}", error);
        Flush();
    }

    public static void Flush() => Volatile.Read(ref instance)?.FlushInner();
    public static void ShutDown() => Volatile.Read(ref instance)?.ShutDownInner();

    IKXLogger IKXLoggerManager.Get(string name) => GetLogger(name);

    protected abstract IKXLogger GetLoggerInner(string name);
    protected virtual void FlushInner() { }
    protected virtual void ShutDownInner() { }

    private static KXLogManager? Find(string loggerName)
    {
        if (Volatile.Read(ref instance) is { } found)
            return found;
        if (KXLogManagerConfig.UseDefaultMiniLogManager)
            return null;
        // Programs without a logging stack ask for levels all the time, too.
        if (warnedMissing.Value && !Solo<KXLogManager>.IsBound)
            return null;
        if (!Monitor.TryEnter(search, patience))
            return null;
        try
        {
            Volatile.Write(ref instance, Solo<KXLogManager>.One);
        }
        finally
        {
            Monitor.Exit(search);
        }
        if (instance is { } bound)
            return bound;
        if (warnedMissing.TrySetFlag())
        {
            Mini.Warn("MW程序编写错误，找不到KXLogManager，使用基本的[{0}]", loggerName);
            Mini.ShowFullStackTrace(false);
        }
        return null;
    }
}
