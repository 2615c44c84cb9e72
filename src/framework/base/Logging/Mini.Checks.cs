/*
 * Checks that throw when a condition does not hold, helpers for tests that expect a task to fail,
 * and wrappers that swallow exceptions. The kind of check decides the exception type: Exception,
 * KXNullReferenceException or AssertException. The attributes tell the compiler what holds once a
 * check returns, so callers need no second null test.
 */
using System.Diagnostics.CodeAnalysis;

namespace MLib;

public static partial class Mini
{
    // A message says first whose fault it is: "MW程序编写错误" the framework's, "程序编写错误" the caller's.

    public static void ThrowIfFalse([DoesNotReturnIf(false)] bool condition, string msg)
    {
        if (!condition)
            throw new Exception(msg);
    }

    /// <summary>
    /// Formats only on failure. A call without args binds to the overload above, which leaves
    /// braces in the text alone.
    /// </summary>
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
        var caught = await Caught<T>(task, memo).ConfigureAwait(false);
        // A null cond or a null answer passes. Otherwise the caught exception goes along as the
        // inner one, so its stack trace isn't lost.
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
    /// An async lambda passed here becomes async void, and what it throws after its first real wait
    /// is not caught.
    /// </summary>
    public static void EatException(Action action)
    {
        try { action(); }
        catch (Exception) { }
    }

    public static void EatException(Action action, string msg, IKXLogger? logger)
    {
        // With a null logger the exception vanishes without a trace.
        try { action(); }
        catch (Exception e) { logger?.Fatal(e, msg); }
    }

    public static T DefaultOnException<T>(T defaultValue, Func<T> func)
    {
        try { return func(); }
        catch (Exception) { return defaultValue; }
    }

    /// <summary>
    /// Catches T and its subclasses; an exception of another type passes through to the awaiting
    /// test unchanged.
    /// </summary>
    private static async Task<T> Caught<T>(Task task, string memo) where T : Exception
    {
        try
        {
            await task.ConfigureAwait(false);
        }
        catch (T e)
        {
            return e;
        }
        // Stands outside the try, or else a T of Exception or AssertException would catch this
        // very failure and count it as the expected one.
        throw new AssertException($"{memo} 期望[{typeof(T).GetSourceName()}] 实际没有");
    }

    /// <summary>
    /// Derives from Exception, so a catch of NullReferenceException does not see it.
    /// </summary>
    public class KXNullReferenceException(string message) : Exception(message);
}
