/*
 * Writes the framework's reports to the engine's console and, if LogFile is set, to that file too.
 * Most methods only choose a kind and pass on to Write, which filters, formats, stamps and sends
 * the line. Success lines and exceptions go to the console directly and skip those steps.
 */
using System.Globalization;

namespace KXFrameWork.Common;

/// <summary>Writes the framework's reports straight to the engine's console, for programs without loggers.</summary>
public sealed class KXUtilsEngineImpl : IKXUtilsLog
{
    /// <summary>
    /// Serialises appends from several threads to the file.
    /// </summary>
    private static readonly Lock _lockObj = new();

    /// <summary>Gets these lines too, unless it is null.</summary>
    public static string? LogFile { get; set; }

    public void Log(string format) => LogEx(format);
    public void LogEx(string format, params object?[] args) => Write(LineKind.Info, format, args);
    public void LogWarning(string format, params object?[] args) => Write(LineKind.Warning, format, args);
    public void LogError(string format, params object?[] args) => Write(LineKind.Error, format, args);
    public void LogSuccess(string format, params object?[] args) => EngineConsole.Info($"<color=cyan>{LogText.Format(format, args)}</color>");
    public void LogException(Exception e) => EngineConsole.Exception(e);

    public void Assert(bool condition, string format, params object?[] args)
    {
        if (!condition)
            throw new Exception(LogText.Format(format, args));
    }

    private static void Write(LineKind kind, string format, object?[] args)
    {
        // Leaving here also keeps the line out of the file.
        if (kind > EngineConsole.Filter)
            return;
        var line = LogText.Format(format, args);
        // Warnings and errors are stamped even when blank; a blank Info line is not.
        if (kind != LineKind.Info || format.Visible())
            line = string.Create(CultureInfo.InvariantCulture, $"{DateTime.Now:HH:mm:ss.fff} : {line} @{Environment.CurrentManagedThreadId}");
        if (LogFile is { } file)
        {
            lock (_lockObj)
                File.AppendAllText(file, line + Environment.NewLine);
        }
        EngineConsole.Write(kind, line);
    }
}
