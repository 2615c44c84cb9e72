using System.Diagnostics;

namespace Engine;

/// <summary>
/// The engine's own lines, for what happens before and below the game's loggers. Everything that a callback throws ends
/// here, so one broken component never stops the frame.
/// </summary>
public static class EngineConsole
{
    /// <summary>By <see cref="LineKind"/>.</summary>
    private static readonly bool[] withStack = [true, true, false, false, true];

    /// <summary>Raised on the thread that writes, with the text and, where it is switched on, the stack.</summary>
    public static event Action<LineKind, string, string?>? Written;

    public static bool Enabled { get; set; } = true;

    /// <summary>The least important kind that is still written.</summary>
    public static LineKind Filter { get; set; } = LineKind.Info;

    public static void KeepStack(LineKind kind, bool keep) => withStack[(int)kind] = keep;

    public static void Info(string text) => Write(LineKind.Info, text);
    public static void Warn(string text) => Write(LineKind.Warning, text);
    public static void Error(string text) => Write(LineKind.Error, text);
    public static void Exception(Exception e) =>
        Write(LineKind.Exception, $"{e.GetType().Name}: {e.Message}", e.StackTrace);

    public static void Assert(bool condition, string text)
    {
        if (!condition)
            Write(LineKind.Assert, text);
    }

    public static void Write(LineKind kind, string text, string? stack = null)
    {
        if (!Enabled || (kind != LineKind.Exception && kind > Filter))
            return;
        stack = withStack[(int)kind] ? stack ?? new StackTrace(2, true).ToString() : null;
        if (Written is { } written)
            written(kind, text, stack);
        else if (kind != LineKind.Info)
            Console.Error.WriteLine(stack is null ? $"[{kind}] {text}" : $"[{kind}] {text}\n{stack}");
    }

    internal static void Guard(Action? action)
    {
        foreach (var one in Delegate.EnumerateInvocationList(action))
        {
            try { one(); }
            catch (Exception e) { Exception(e); }
        }
    }

    internal static void Guard<T>(Action<T>? action, T argument)
    {
        foreach (var one in Delegate.EnumerateInvocationList(action))
        {
            try { one(argument); }
            catch (Exception e) { Exception(e); }
        }
    }
}

public enum LineKind { Error, Assert, Warning, Info, Exception }
