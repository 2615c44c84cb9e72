/*
 * Brings logging to the engine's console without the full logging stack. KXLogManagerEngineImpl
 * hands out a single logger whose level switches are static, while KXUtilsEngineImpl takes the
 * framework's own reports, filters and stamps them, and can copy them to a file. Both build their
 * text with LogText.Format and end in EngineConsole. MWDevHelper and KXCallTracer are small aids
 * beside them: one warns through a logger, the other tallies calls until somebody prints or clears
 * them.
 */
using System.Globalization;
using System.Runtime.InteropServices;

namespace KXFrameWork.Common;

/// <summary>Every logger writes to the engine's console, for programs without a logging stack.</summary>
public sealed class KXLogManagerEngineImpl : KXLogManager
{
    /// <summary>
    /// Shared by all names, so lines do not tell which logger wrote them.
    /// </summary>
    private static readonly KXLogger _Logger = new();

    private KXLogManagerEngineImpl() { }

    public static KXLogManagerEngineImpl Instance { get; } = new();

    // Trace and Debug lines are written while these are on; the others always are, and only tell callers whether to bother.

    public static bool TraceEnabled { get; set; }
    public static bool DebugEnabled { get; set; }
    public static bool InfoEnabled { get; set; }
    public static bool WarnEnabled { get; set; }
    public static bool ErrorEnabled { get; set; }
    public static bool FatalEnabled { get; set; }

    protected override IKXLogger GetLoggerInner(string name) => _Logger;

    private sealed class KXLogger : AbstractKXLogger
    {
        public override object Final => this;
        /// <summary>
        /// A level counts as enabled only if its own switch is on and the console would let its
        /// kind through. Fatal asks for the console alone, not for its filter.
        /// </summary>
        public override bool IsEnabled(KXLogLevel level) => level switch
        {
            KXLogLevel.Trace => TraceEnabled && Passes(LineKind.Info),
            KXLogLevel.Debug => DebugEnabled && Passes(LineKind.Info),
            KXLogLevel.Info => InfoEnabled && Passes(LineKind.Info),
            KXLogLevel.Warn => WarnEnabled && Passes(LineKind.Warning),
            KXLogLevel.Error => ErrorEnabled && Passes(LineKind.Error),
            _ => FatalEnabled && EngineConsole.Enabled,
        };

        /// <summary>
        /// The switches are static: changing a level through one logger changes it for all who use
        /// this manager.
        /// </summary>
        public override void Enable(KXLogLevel level, bool on) => _ = level switch
        {
            KXLogLevel.Trace => TraceEnabled = on,
            KXLogLevel.Debug => DebugEnabled = on,
            KXLogLevel.Info => InfoEnabled = on,
            KXLogLevel.Warn => WarnEnabled = on,
            KXLogLevel.Error => ErrorEnabled = on,
            _ => FatalEnabled = on,
        };

        public override void SetAPIFailBack(KXLogLevel level, string name, KXLogLevel level1) { }

        protected override void Write(KXLogLevel level, Exception? e, string message, object?[] args)
        {
            // Only these two levels are held back here; an Info line is written even while
            // InfoEnabled is false.
            if ((level == KXLogLevel.Trace && !TraceEnabled) || (level == KXLogLevel.Debug && !DebugEnabled))
                return;
            // The exception goes out as an entry of its own, before the message that explains it.
            if (e is not null)
                EngineConsole.Exception(e);
            EngineConsole.Write(level switch
            {
                KXLogLevel.Warn => LineKind.Warning,
                KXLogLevel.Error or KXLogLevel.Fatal => LineKind.Error,
                _ => LineKind.Info,
            }, LogText.Format(message, args));
        }

        /// <summary>
        /// Kinds are compared by their order in the enum; one equal to the filter still passes.
        /// </summary>
        private static bool Passes(LineKind kind) => EngineConsole.Enabled && kind <= EngineConsole.Filter;
    }
}

/// <summary>Writes the framework's reports straight to the engine's console, for programs without loggers.</summary>
public sealed class KXUtilsEngineImpl : IKXUtilsLog
{
    /// <summary>
    /// Lets one thread at a time append, as two that open the file together could fail or mix their
    /// lines.
    /// </summary>
    private static readonly Lock _lockObj = new();

    /// <summary>Gets these lines too, unless it is null.</summary>
    public static string? LogFile { get; set; }

    public void Log(string format) => LogEx(format);
    public void LogEx(string format, params object?[] args) => Write(LineKind.Info, format, args);
    public void LogWarning(string format, params object?[] args) => Write(LineKind.Warning, format, args);
    public void LogError(string format, params object?[] args) => Write(LineKind.Error, format, args);
    /// <summary>
    /// Bypasses Write, so the line gets no time or thread number and does not reach LogFile.
    /// </summary>
    public void LogSuccess(string format, params object?[] args) => EngineConsole.Info($"<color=cyan>{LogText.Format(format, args)}</color>");
    public void LogException(Exception e) => EngineConsole.Exception(e);

    /// <summary>
    /// The text is formatted only on failure, but the caller's arguments are evaluated each time.
    /// </summary>
    public void Assert(bool condition, string format, params object?[] args)
    {
        if (!condition)
            throw new Exception(LogText.Format(format, args));
    }

    private static void Write(LineKind kind, string format, object?[] args)
    {
        // The filter comes first and so holds for the file as well: what the console would drop is
        // not saved either.
        if (kind > EngineConsole.Filter)
            return;
        var line = LogText.Format(format, args);
        // Only an Info line with a blank format stays bare, which lets callers write spacing
        // lines.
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

/// <summary>Tells developers which switches are on.</summary>
public static class MWDevHelper
{
    private static readonly IKXLogger logger = KXLogManager.GetLogger("devconfig");

    public static void WarnOnce(string text) => logger.WarnOnce(text);
}

/// <summary>Counts calls by name while somebody looks for who calls too often. For one thread.</summary>
public static class KXCallTracer
{
    public static Dictionary<string, int>? Counts { get; private set; }

    /// <summary>
    /// The reference points into the dictionary's own slot, so one lookup both reads and writes. A
    /// new key starts at 0 and is 1 after its first call.
    /// </summary>
    public static void AddCount(string key) => CollectionsMarshal.GetValueRefOrAddDefault(Counts ??= [], key, out _)++;

    /// <summary>
    /// Highest count first: a called 2 times and b 5 times give [b]:[5], then [a]:[2].
    /// </summary>
    public static void Info(IKXLogger logger) => logger.Info(string.Join(Environment.NewLine,
        (Counts ??= []).OrderByDescending(one => one.Value).Select(one => $"[{one.Key}]:[{one.Value}]")));

    public static void Clear() => Counts?.Clear();
}
