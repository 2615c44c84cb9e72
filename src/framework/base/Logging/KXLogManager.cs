using System.Runtime.CompilerServices;

namespace KXFrameWork.Common;

/// <summary>
/// Hands out the loggers that everything writes through. The logging stack derives from this and is bound as a service
/// at boot; loggers handed out before then find it by themselves, and write to the console until it is there.
/// </summary>
public abstract class KXLogManager : IKXLoggerManager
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

    /// <summary>
    /// Takes the line to the logging stack, or to the console while there is none and when the stack fails: whoever
    /// logs gets no exception and loses no line from Info up.
    /// </summary>
    private sealed class KXLoggerSafeWrapper(string name) : AbstractKXLogger
    {
        private readonly object creation = new();
        private volatile IKXLogger? inner;

        public override object? Final => Inner.Final;

        public override void SetAPIFailBack(KXLogLevel level, string target, KXLogLevel level1) =>
            Try(one => one.SetAPIFailBack(level, target, level1));

        public override bool IsEnabled(KXLogLevel level)
        {
            if (Drops(level))
                return false;
            Touched = true;
            try
            {
                return Inner.IsEnabled(level);
            }
            catch (Exception failure)
            {
                Report(failure);
                return false;
            }
        }

        public override void Enable(KXLogLevel level, bool on) => Try(one => one.Enable(level, on));

        /// <summary>Kept once it comes from the logging stack; the console only stands in.</summary>
        private IKXLogger Inner
        {
            get
            {
                if (inner is { } found)
                    return found;
                if (Find(name) is not { } manager)
                    return FailBackLogger.Instance;
                lock (creation)
                    return inner ?? Create(manager);
            }
        }

        private IKXLogger Create(KXLogManager manager)
        {
            try
            {
                var made = manager.GetLoggerInner(name);
                if (made == FailBackLogger.Instance)
                    return made;
                Levels = (made as AbstractKXLogger)?.Levels;
                return inner = made;
            }
            catch (Exception e)
            {
                Mini.Error(e, "日志[{0}]创建失败", name);
                return inner = FailBackLogger.Instance;
            }
        }

        protected override void Write(KXLogLevel level, Exception? e, string message, object?[] args)
        {
            Touched = true;
            try
            {
                Pass(Inner, level, e, message, args);
            }
            catch (Exception failure)
            {
                if (level >= KXLogLevel.Info)
                    Pass(FailBackLogger.Instance, level, e, message, args);
                Report(failure);
            }
        }

        private static void Pass(IKXLogger to, KXLogLevel level, Exception? e, string message, object?[] args)
        {
            switch (level)
            {
                case KXLogLevel.Trace: to.Trace(message, args); break;
                case KXLogLevel.Debug: to.Debug(message, args); break;
                case KXLogLevel.Info: to.Info(message, args); break;
                case KXLogLevel.Warn when e is null: to.Warn(message, args); break;
                case KXLogLevel.Warn: to.Warn(e, message, args); break;
                case KXLogLevel.Error when e is null: to.Error(message, args); break;
                case KXLogLevel.Error: to.Error(e, message, args); break;
                case KXLogLevel.Fatal when e is null: to.Fatal(message, args); break;
                case KXLogLevel.Fatal: to.Fatal(e, message, args); break;
            }
        }

        private void Try(Action<IKXLogger> change)
        {
            Touched = true;
            try { change(Inner); }
            catch (Exception failure) { Report(failure); }
        }

        private static void Report(Exception failure)
        {
            Mini.Error(failure, "日志系统内部异常");
            Interlocked.Increment(ref exceptionCount);
        }
    }
}

public static class KXLogManagerConfig
{
    /// <summary>Leaves the logging stack out: loggers write to the console only.</summary>
    public static bool UseDefaultMiniLogManager { get; set; }
}
