/*
 * Log lines end in one params overload per level, which lets WrappedLog build the finished text
 * and hands that to Sink with no arguments left to fill in. The overloads that take a bool, an
 * exception, a flag or a value decide whether or what to write and then call those. Info and Gray
 * lines obey InfoDisabled and Warn lines WarnDisabled, while Success and Error check neither,
 * except through ErrorOnce. The WriteLine methods bypass Sink and these options and go to
 * ColorConsole. The checks format their message only once they have failed, and the exception
 * guards turn a failure into silence, a log entry or a default value.
 */
using System.Diagnostics.CodeAnalysis;
using System.Globalization;

namespace MLib;

/// <summary>
/// The console of the framework: lines that need no logger, checks that throw, and small shared things. Lines go to the
/// platform's console; writing one never throws.
/// </summary>
public static partial class Mini
{
    /// <summary>Level, time, frame, thread and message are {0} to {4}.</summary>
    public const string LogFormatSimple = "{4}";
    public const string LogFormatComplex = "{0}{1}{2}@T{3:D3} {4}";
    /// <summary>
    /// WrappedLog reads it for each line, so a change takes effect from the next line on. Any text
    /// other than LogFormatSimple makes it gather time, frame and thread too.
    /// </summary>
    public static string LogFormat { get; set; } = LogFormatSimple;

    /// <summary>
    /// Read once, when the class is initialized; changing the option later has no effect on a
    /// running program.
    /// </summary>
    public static readonly bool InfoDisabled = KXRuntimeOptions.Has("Log_MiniInfo_Disabled", false);
    public static readonly bool WarnDisabled = KXRuntimeOptions.Has("Log_MiniWarn_Disabled", false);

    /// <summary>Shows the framework's own notices as success lines.</summary>
    public static bool KXLowGreen { get; set; } = KXRuntimeOptions.Has("Log_KXLow_Green", false);

    public static object?[] EmptyObjs => EmptyObjects;

    /// <summary>
    /// The three level texts are all six characters wide, so that the columns after them line up.
    /// </summary>
    private const string InfoLevel = " INFO ";
    private const string WarnLevel = " WARN ";
    private const string ErrorLevel = "ERROR ";

    private static IMLibBasicSupport Sink
    {
        get
        {
            // Has to come before the property is read. In a call such as
            // Sink.Info(WrappedLog(...)) C# evaluates Sink first, so this has also run by the time
            // WrappedLog asks for the frame number.
            KXBasic.Touch();
            return MLibMin.MLibBasicSupport;
        }
    }

    public static void Info(string format) => Info(format, EmptyObjs);
    public static void Info(bool enable, string format) => Info(enable, format, EmptyObjs);

    public static void Info(bool enable, string format, params object?[] args)
    {
        if (enable)
            Info(format, args);
    }

    public static void Info(string format, params object?[] args)
    {
        // Tested before WrappedLog is called, so a silenced line costs no formatting, though the
        // caller has already evaluated the arguments.
        if (!InfoDisabled)
            Sink.Info(WrappedLog(InfoLevel, format, args), EmptyObjs);
    }

    public static void Gray(string format, params object?[] args)
    {
        if (!InfoDisabled)
            Sink.Gray(WrappedLog(InfoLevel, format, args), EmptyObjs);
    }

    public static void Success(string format) => Success(format, EmptyObjs);
    public static void Success(bool enable, string format) => Success(enable, format, EmptyObjs);

    public static void Success(bool enable, string format, params object?[] args)
    {
        if (enable)
            Success(format, args);
    }

    /// <summary>
    /// Not subject to InfoDisabled although it carries the INFO level.
    /// </summary>
    public static void Success(string format, params object?[] args) =>
        Sink.Success(WrappedLog(InfoLevel, format, args), EmptyObjs);

    public static void Warn(string format) => Warn(format, EmptyObjs);
    public static void Warn(bool enable, string format) => Warn(enable, format, EmptyObjs);

    public static void Warn(bool enable, string format, params object?[] args)
    {
        if (enable)
            Warn(format, args);
    }

    public static void Warn(string format, params object?[] args)
    {
        if (!WarnDisabled)
            Sink.Warn(WrappedLog(WarnLevel, format, args), EmptyObjs);
    }

    public static void Warn(Exception? exception, string format, params object?[] args)
    {
        // Tested here as well as in the overload it calls, to spare the work of turning the
        // exception into text. That text then passes through LogText.Format a second time, without
        // arguments, and relies on coming out unchanged.
        if (!WarnDisabled)
            Warn(WithException(exception, format, args));
    }

    public static void Error(string format) => Error(format, EmptyObjs);

    public static void Error(string format, params object?[] args) =>
        Sink.Error(WrappedLog(ErrorLevel, format, args), EmptyObjs);

    public static void Error(Exception? exception, string format, params object?[] args) =>
        Error(WithException(exception, format, args));

    public static void SuccessOrInfo(bool success, string format, params object?[] args)
    {
        if (success)
            Success(format, args);
        else
            Info(format, args);
    }

    /// <summary>
    /// With KXLowGreen set, these notices appear even when InfoDisabled is true, because they then
    /// go through Success.
    /// </summary>
    public static void SuccessIf(string format, params object?[] args) => SuccessOrInfo(KXLowGreen, format, args);

    public static void InfoOrWarn(bool warn, string format, params object?[] args)
    {
        if (warn)
            Warn(format, args);
        else
            Info(format, args);
    }

    /// <summary>Writes once for each flag, which belongs to the caller.</summary>
    public static void InfoOnce(ref bool flag, string format)
    {
        // A disabled line leaves the flag false; it is set only after the line was handed on.
        if (InfoDisabled || flag)
            return;
        Info(format);
        flag = true;
    }

    public static void WarnOnce(ref bool flag, string format)
    {
        if (WarnDisabled || flag)
            return;
        Warn(format);
        flag = true;
    }

    /// <summary>Silenced together with the warnings.</summary>
    public static void ErrorOnce(ref bool flag, string format)
    {
        if (WarnDisabled || flag)
            return;
        Error(format);
        flag = true;
    }

    /// <summary>
    /// For a string without a format C# prefers this overload to the generic one, so the text
    /// itself serves as the format.
    /// </summary>
    public static string InfoToMini(this string text)
    {
        Info(text);
        return text;
    }

    public static string WarnToMini(this string text)
    {
        Warn(text);
        return text;
    }

    public static string ErrorToMini(this string text)
    {
        Error(text);
        return text;
    }

    /// <summary>
    /// The value is passed as a T, which C# wraps as a single argument: even an array fills only
    /// {0} and isn't spread over several places.
    /// </summary>
    public static T InfoToMini<T>(this T value, string format = "{0}")
    {
        Info(format, value);
        return value;
    }

    public static T WarnToMini<T>(this T value, string format = "{0}")
    {
        Warn(format, value);
        return value;
    }

    public static T ErrorToMini<T>(this T value)
    {
        Error("{0}", value);
        return value;
    }

    /// <summary>Stands where a value isn't written after all.</summary>
    public static T NoOp<T>(this T value) => value;

    /// <summary>The line as the console gets it.</summary>
    public static string WrappedLog(string level, string? format, params object?[] args)
    {
        var message = LogText.Format(format, args);
        // The shortcut for the plain format, where the message is already the whole line.
        if (LogFormat == LogFormatSimple)
            return message;
        var frame = MLibMin.MLibBasicSupport.FrameCount;
        var frameText = frame < 0 ? " " : string.Create(CultureInfo.InvariantCulture, $" F{frame:D5} ");
        return LogText.Format(LogFormat, [level, NowShort, frameText, Environment.CurrentManagedThreadId, message]);
    }

    /// <summary>Changes nothing: the console is where lines go when there is no logger.</summary>
    public static void OverrideLog(IKXLogger logger) { }

    // For console tools: these write to the text console itself, which no option silences.

    public static void WriteLine(string format, params object?[] args) =>
        ColorConsole.WriteLine(ConsoleColor.White, LogText.Format(format, args));

    public static void WriteLineWarning(string format, params object?[] args) =>
        ColorConsole.WriteLine(ConsoleColor.Yellow, LogText.Format(format, args));

    public static void WriteLineSuccess(string format, params object?[] args) =>
        ColorConsole.WriteLine(ConsoleColor.Green, LogText.Format(format, args));

    public static void WriteLineError(string format, params object?[] args) => GConsole.WriteLineError(format, args);

    public static void WriteLineError(Exception? exception, string format, params object?[] args) =>
        GConsole.WriteLineError(WithException(exception, format, args));

    private static string WithException(Exception? exception, string format, object?[] args)
    {
        var message = LogText.Format(format, args);
        // The message comes first and the exception starts on a new line; without an exception the
        // message stands alone.
        return exception is null ? message : $"{message}\r\n{LogText.Of(exception)}";
    }

    // A message says first whose fault it is: "MW程序编写错误" the framework's, "程序编写错误" the caller's.

    public static void ThrowIfFalse([DoesNotReturnIf(false)] bool condition, string msg)
    {
        // Here the message is used literally, so braces in it are harmless; the overload with args
        // treats it as a format.
        if (!condition)
            throw new Exception(msg);
    }

    public static void ThrowIfFalse([DoesNotReturnIf(false)] bool condition, string msg, params object?[] args)
    {
        if (!condition)
            throw new Exception(LogText.Format(msg, args));
    }

    public static void ThrowIfTrue([DoesNotReturnIf(true)] bool condition, string msg) => ThrowIfFalse(!condition, msg);
    public static void ThrowIfTrue([DoesNotReturnIf(true)] bool condition, string msg, params object?[] args) =>
        ThrowIfFalse(!condition, msg, args);

    public static void ThrowNullIf([NotNull] object? obj, string msg)
    {
        if (obj is null)
            throw new KXNullReferenceException(msg);
    }

    public static void ThrowNullIf([NotNull] object? obj, string msg, params object?[] args)
    {
        if (obj is null)
            throw new KXNullReferenceException(LogText.Format(msg, args));
    }

    public static void ThrowExceptionIfDirNotExist(string dir)
    {
        // Directory.Exists is also false for null, an empty path and the path of a file, so those
        // throw as well.
        if (!Directory.Exists(dir))
            throw new DirectoryNotFoundException("目录不存在：" + dir);
    }

    public static void Assert([DoesNotReturnIf(false)] bool val, string memo = "断言失败")
    {
        if (!val)
            throw new AssertException(memo);
    }

    public static void Assert(string memo, [DoesNotReturnIf(false)] bool val) => Assert(val, memo);

    /// <param name="memo">Asked only when the check fails.</param>
    public static void Assert([DoesNotReturnIf(false)] bool val, Func<string> memo)
    {
        if (!val)
            throw new AssertException(memo());
    }

    public static bool NotNull([NotNullWhen(true)] this object? value) => value is not null;

    /// <summary>For self-tests: the work has to fail with a T.</summary>
    /// <param name="cond">Says what is wrong with the exception, or nothing.</param>
    public static async Task Expect<T>(this Task task, Func<T, string?>? cond, string memo) where T : Exception
    {
        // Returns only if the task failed with a T or a type derived from it; a failure of another
        // type passes through to the caller unchanged.
        var caught = await Caught<T>(task, memo).ConfigureAwait(false);
        // The check passes when cond is null, returns null or returns text that Visible() rejects.
        if (cond?.Invoke(caught) is { } wrong && wrong.Visible())
            throw new AssertException(memo + " " + wrong, caught);
    }

    /// <param name="cond">Throws when something is wrong with the exception.</param>
    public static async Task Expect2<T>(this Task task, Action<T>? cond, string memo) where T : Exception
    {
        var caught = await Caught<T>(task, memo).ConfigureAwait(false);
        cond?.Invoke(caught);
    }

    /// <summary>
    /// Covers only what runs before the action returns: given an async lambda, it doesn't catch
    /// what is thrown after the first incomplete await.
    /// </summary>
    public static void EatException(Action action)
    {
        try { action(); }
        catch (Exception) { }
    }

    public static void EatException(Action action, string msg, IKXLogger? logger)
    {
        // Without a logger the exception is dropped silently.
        try { action(); }
        catch (Exception e) { logger?.Fatal(e, msg); }
    }

    /// <summary>
    /// The default is evaluated before func runs, even if it isn't needed. If func returns a task,
    /// a later failure of that task isn't caught here.
    /// </summary>
    public static T DefaultOnException<T>(T defaultValue, Func<T> func)
    {
        try { return func(); }
        catch (Exception) { return defaultValue; }
    }

    private static async Task<T> Caught<T>(Task task, string memo) where T : Exception
    {
        try
        {
            // Await rethrows the task's own exception rather than an AggregateException, so T has
            // to name the inner type.
            await task.ConfigureAwait(false);
        }
        catch (T e)
        {
            return e;
        }
        // Thrown outside the try block on purpose: inside it, a T of Exception would catch this
        // very failure and report success.
        throw new AssertException($"{memo} 期望[{typeof(T).GetSourceName()}] 实际没有");
    }

    /// <summary>
    /// Derives from Exception directly, so a catch of NullReferenceException doesn't see it.
    /// </summary>
    public class KXNullReferenceException(string message) : Exception(message);
}

public static class GConsole
{
    /// <summary>
    /// The Mini methods of this name end here; the one with an exception passes its finished text
    /// as the format, without arguments.
    /// </summary>
    public static void WriteLineError(string format, params object?[] args) =>
        ColorConsole.WriteLine(ConsoleColor.Red, LogText.Format(format, args));
}
