/*
 * Gives the framework its named loggers and the adapters around them. AbstractKXLogger brings its
 * overloads down to one Write, which a subclass supplies; some Debug and Trace overloads ask Drops
 * first. LogLevels is the bit mask behind that question, indexed by the numeric value of
 * KXLogLevel. LazyLogger and KXUtilsKXLogImpl hold a logger from KXLogManager and pass lines on to
 * it, while FailBackLogger goes to Mini instead. KXUtils reaches KXUtilsKXLogImpl when no other
 * IKXUtilsLog is bound.
 */
namespace KXFrameWork.Common;

/// <summary>
/// The fields are filled together when the class is initialised, so touching one fetches the others
/// from KXLogManager as well.
/// </summary>
public static class DefaultLogger
{
    public static readonly IKXLogger One = KXLogManager.GetLogger("Default");
    public static readonly IKXLogger Booter = KXLogManager.GetLogger("Booter");
    public static readonly IKXLogger Mem = KXLogManager.GetLogger("Mem");
    public static readonly IKXLogger Perf = KXLogManager.GetLogger("Perf");
    /// <summary>
    /// The logger's name is "Fatal", unlike the field's, so anything that picks loggers by name has
    /// to use that.
    /// </summary>
    public static readonly IKXLogger Uncatched = KXLogManager.GetLogger("Fatal");
    public static readonly IKXLogger Xls2XML = KXLogManager.GetLogger("Xls2XML");
    public static readonly IKXLogger Test = KXLogManager.GetLogger("Test");
    public static readonly IKXLogger PlugIn = KXLogManager.GetLogger("PlugIn");
    /// <summary>
    /// Has to stay below One: static fields are set in textual order, and a copy taken earlier
    /// would be null for good.
    /// </summary>
    public static readonly IKXLogger I = One;
}

/// <summary>A logger that handles its lines in one place.</summary>
public abstract class AbstractKXLogger : IKXLogger
{
    /// <summary>When it is known which lines get somewhere, the others end here: most Debug and Trace lines do.</summary>
    public LogLevels? Levels { get; protected set; }

    public abstract object? Final { get; }
    public abstract void SetAPIFailBack(KXLogLevel level, string name, KXLogLevel level1);
    public abstract bool IsEnabled(KXLogLevel level);
    public abstract void Enable(KXLogLevel level, bool on);

    /// <summary>
    /// These switches go through IsEnabled and Enable and don't touch Levels. A subclass that sets
    /// Levels has to keep both in step: if Enable turns Debug on but its bit is missing there,
    /// Debug(string) still drops the line.
    /// </summary>
    public bool IsTraceEnabled { get => IsEnabled(KXLogLevel.Trace); set => Enable(KXLogLevel.Trace, value); }
    public bool IsDebugEnabled { get => IsEnabled(KXLogLevel.Debug); set => Enable(KXLogLevel.Debug, value); }
    public bool IsInfoEnabled { get => IsEnabled(KXLogLevel.Info); set => Enable(KXLogLevel.Info, value); }
    public bool IsWarnEnabled { get => IsEnabled(KXLogLevel.Warn); set => Enable(KXLogLevel.Warn, value); }
    public bool IsErrorEnabled { get => IsEnabled(KXLogLevel.Error); set => Enable(KXLogLevel.Error, value); }
    public bool IsFatalEnabled { get => IsEnabled(KXLogLevel.Fatal); set => Enable(KXLogLevel.Fatal, value); }

    public void Debug(string message)
    {
        if (!Drops(KXLogLevel.Debug))
            Write(KXLogLevel.Debug, null, message, Mini.EmptyObjs);
    }

    /// <summary>
    /// The span lets the compiler pass the arguments without an array on the heap; ToArray makes
    /// one only after the level check, so a dropped line doesn't pay for it. A caller that already
    /// holds an object array gets the array overload below, which has no such check.
    /// </summary>
    public void Debug(string message, params ReadOnlySpan<object?> args)
    {
        if (!Drops(KXLogLevel.Debug))
            Write(KXLogLevel.Debug, null, message, args.ToArray());
    }

    public void Trace(string message, params ReadOnlySpan<object?> args)
    {
        if (!Drops(KXLogLevel.Trace))
            Write(KXLogLevel.Trace, null, message, args.ToArray());
    }

    /// <summary>
    /// From here on Levels is not asked, so Write receives these lines even when their bit is off.
    /// </summary>
    public void Info(string message) => Write(KXLogLevel.Info, null, message, Mini.EmptyObjs);
    public void Warn(string message) => Write(KXLogLevel.Warn, null, message, Mini.EmptyObjs);
    public void Error(string message) => Write(KXLogLevel.Error, null, message, Mini.EmptyObjs);

    public void Trace(string message, params object?[] args) => Write(KXLogLevel.Trace, null, message, args);
    public void Debug(string message, params object?[] args) => Write(KXLogLevel.Debug, null, message, args);
    public void Info(string message, params object?[] args) => Write(KXLogLevel.Info, null, message, args);
    public void Warn(string message, params object?[] args) => Write(KXLogLevel.Warn, null, message, args);
    public void Error(string message, params object?[] args) => Write(KXLogLevel.Error, null, message, args);
    public void Fatal(string message, params object?[] args) => Write(KXLogLevel.Fatal, null, message, args);
    public void Warn(Exception? e, string message, params object?[] args) => Write(KXLogLevel.Warn, e, message, args);
    public void Error(Exception? e, string message, params object?[] args) => Write(KXLogLevel.Error, e, message, args);
    public void Fatal(Exception? e, string message, params object?[] args) => Write(KXLogLevel.Fatal, e, message, args);

    /// <summary>
    /// Receives the unformatted message. The exception is null when the caller gave none, and args
    /// may be the caller's own array, so an implementation should not change it.
    /// </summary>
    protected abstract void Write(KXLogLevel level, Exception? e, string message, object?[] args);

    /// <summary>
    /// Without Levels nothing is dropped. With a mask of 12, which is Info (4) and Warn (8), Debug
    /// has bit 2, 12 &amp; 2 is 0, and the line is dropped.
    /// </summary>
    protected bool Drops(KXLogLevel level) => Levels is { } known && !known.Has(level);
}

/// <summary>
/// Writes to the console, for when there is no logging stack. The flags only answer callers who save themselves the
/// trouble of a costly message; what is passed is written.
/// </summary>
public sealed class FailBackLogger : KXSingleton<FailBackLogger>, IKXLogger
{
    public object Final => this;
    public void SetAPIFailBack(KXLogLevel level, string name, KXLogLevel level1) { }

    public bool IsTraceEnabled { get; set; } = KXRuntimeOptions.Has("Log_FailBackLoggerTrace", false);
    public bool IsDebugEnabled { get; set; } = KXRuntimeOptions.Has("Log_FailBackLoggerDebug", false);
    /// <summary>
    /// This option and the three below are negated: they switch a level off, so it is on when Has
    /// answers false.
    /// </summary>
    public bool IsInfoEnabled { get; set; } = !KXRuntimeOptions.Has("Log_FailBackLoggerInfoNo", false);
    public bool IsWarnEnabled { get; set; } = !KXRuntimeOptions.Has("Log_FailBackLoggerWarnNo", false);
    public bool IsErrorEnabled { get; set; } = !KXRuntimeOptions.Has("Log_FailBackLoggerErrorNo", false);
    public bool IsFatalEnabled { get; set; } = !KXRuntimeOptions.Has("Log_FailBackLoggerFatalNo", false);

    /// <summary>
    /// Writes nothing, whatever IsTraceEnabled says; Debug hands its flag to Mini.Info, and the
    /// levels from Info up don't look at theirs.
    /// </summary>
    public void Trace(string message, params object?[] args) { }
    public void Debug(string message) => Mini.Info(IsDebugEnabled, message);
    public void Debug(string message, params object?[] args) => Mini.Info(IsDebugEnabled, message, args);
    public void Info(string message) => Mini.Info(message);
    public void Info(string message, params object?[] args) => Mini.Info(message, args);
    public void Warn(string message) => Mini.Warn(message);
    public void Warn(string message, params object?[] args) => Mini.Warn(message, args);
    public void Warn(Exception? e, string message, params object?[] args) => Mini.Warn(e, message, args);
    public void Error(string message) => Mini.Error(message);
    public void Error(string message, params object?[] args) => Mini.Error(message, args);
    public void Error(Exception? e, string message, params object?[] args) => Mini.Error(e, message, args);
    /// <summary>
    /// Mini.Error takes both levels, so Fatal lines go the same way as Error lines.
    /// </summary>
    public void Fatal(string message, params object?[] args) => Mini.Error(message, args);
    public void Fatal(Exception? e, string message, params object?[] args) => Mini.Error(e, message, args);
}

/// <summary>Writes to the default logger; in the editor to one of its own, so that it can be filtered there.</summary>
public sealed class KXUtilsKXLogImpl : SingletonI<KXUtilsKXLogImpl, IKXUtilsLog>, IKXUtilsLog
{
    /// <summary>
    /// Chosen once, when the class is initialised; a later change of IsEditor has no effect.
    /// </summary>
    private static readonly IKXLogger logger = KXLogManager.GetLogger(PlatformImpl.IsEditor ? "DefaultE" : "Default");

    public void Log(string msg) => logger.Info(msg);
    public void LogEx(string format, params object?[] args) => logger.Info(format, args);
    public void LogSuccess(string format, params object?[] args) => logger.Success(format, args);
    public void LogWarning(string format, params object?[] args) => logger.Warn(format, args);
    public void LogError(string format, params object?[] args) => logger.Error(format, args);
    /// <summary>
    /// Does not log: a false condition throws an Exception with the formatted text, which is how
    /// KXUtils.LogError stops on an unexpected error.
    /// </summary>
    public void Assert(bool condition, string format, params object?[] args) => Mini.ThrowIfFalse(condition, format, args);
    public void LogException(Exception ex) => logger.Error(ex, "");
}

/// <summary>A named logger that nobody can send elsewhere.</summary>
public sealed class LazyLogger(string name) : IKXLogger
{
    /// <summary>
    /// Fetched while the object is constructed, not at first use, and then kept.
    /// </summary>
    public IKXLogger Value { get; } = KXLogManager.GetLogger(name);

    public object? Final => Value.Final;
    /// <summary>
    /// Left empty so that the request doesn't reach Value; the level switches below do change Value
    /// itself.
    /// </summary>
    public void SetAPIFailBack(KXLogLevel level, string name, KXLogLevel level1) { }

    public bool IsTraceEnabled { get => Value.IsTraceEnabled; set => Value.IsTraceEnabled = value; }
    public bool IsDebugEnabled { get => Value.IsDebugEnabled; set => Value.IsDebugEnabled = value; }
    public bool IsInfoEnabled { get => Value.IsInfoEnabled; set => Value.IsInfoEnabled = value; }
    public bool IsWarnEnabled { get => Value.IsWarnEnabled; set => Value.IsWarnEnabled = value; }
    public bool IsErrorEnabled { get => Value.IsErrorEnabled; set => Value.IsErrorEnabled = value; }
    public bool IsFatalEnabled { get => Value.IsFatalEnabled; set => Value.IsFatalEnabled = value; }

    public void Debug(string message) => Value.Debug(message);
    public void Info(string message) => Value.Info(message);
    public void Error(string message) => Value.Error(message);
    public void Warn(string message) => Value.Warn(message);

    public void Trace(string message, params object?[] args) => Value.Trace(message, args);
    public void Debug(string message, params object?[] args) => Value.Debug(message, args);
    public void Info(string message, params object?[] args) => Value.Info(message, args);
    public void Warn(string message, params object?[] args) => Value.Warn(message, args);
    public void Warn(Exception? e, string message, params object?[] args) => Value.Warn(e, message, args);
    public void Error(Exception? e, string message, params object?[] args) => Value.Error(e, message, args);
    public void Error(string message, params object?[] args) => Value.Error(message, args);
    public void Fatal(Exception? e, string message, params object?[] args) => Value.Fatal(e, message, args);
    public void Fatal(string message, params object?[] args) => Value.Fatal(message, args);
}

/// <summary>
/// The numeric values serve as shift counts in LogLevels.Bit, from Trace = 0 to Fatal = 5.
/// Reordering them changes what a stored mask means, and a value above 31 would wrap round to a bit
/// already in use.
/// </summary>
public enum KXLogLevel
{
    Trace,
    Debug,
    Info,
    Warn,
    Error,
    Fatal,
}

/// <summary>The levels of a logger that get somewhere, for whoever passes lines to it: the others are dropped at once.</summary>
public sealed class LogLevels
{
    /// <summary>
    /// Starts at 0, so Has denies each level until Set is called; a logger given a fresh LogLevels
    /// drops what it checks.
    /// </summary>
    private int bits;

    public bool Has(KXLogLevel level) => (Volatile.Read(ref bits) & Bit(level)) != 0;

    /// <summary>
    /// Replaces the whole mask rather than adding to it: Set(Bit(Warn) | Bit(Error)) stores 8 | 16
    /// = 24 and thereby turns Info off. The volatile write lets loggers on other threads see the
    /// change without a lock.
    /// </summary>
    public void Set(int newBits) => Volatile.Write(ref bits, newBits);

    public static int Bit(KXLogLevel level) => 1 << (int)level;
}

/// <summary>One level of a logger, chosen once for a series of lines.</summary>
public delegate void LogDelegate(string format, params object?[] args);
