using System.Diagnostics;

namespace MLib;

/// <summary>
/// Tells how long a block of code took: <c>using (ExeTimer.Full("加载配置"))</c>. Lines of blocks within blocks are
/// indented, a level for each timer that is open on the thread.
/// </summary>
public sealed class ExeTimer : IDisposable
{
    /// <summary>Blanks for each level.</summary>
    public static int IndentSpace { get; set; } = 4;

    /// <summary>Hands out a timer that does nothing.</summary>
    public static bool Disabled { get; set; }

    public static readonly ExeTimer DummyInstance = new();

    [ThreadStatic] private static int depth;
    private static int activeThreads;

    private readonly Stopwatch? stopwatch;
    private readonly string? desc;
    private readonly Action<string>? display;
    private readonly bool indent;
    private readonly int level;
    private int disposed;

    private ExeTimer() { }

    private ExeTimer(string? desc, Action<string>? display, bool showBegin, bool indent)
    {
        (this.desc, this.display, this.indent) = (desc, display, indent);
        level = indent ? depth : 0;
        if (showBegin)
            Write("{0}⏁⏁ [{1}]");
        if (indent && depth++ == 0)
            Interlocked.Increment(ref activeThreads);
        stopwatch = Stopwatch.StartNew();
    }

    /// <summary>Threads on which an indented timer is open.</summary>
    public static int ActiveDepthCount => Volatile.Read(ref activeThreads);

    // "Full" writes a line at the beginning too, "End" at the end only.

    public static ExeTimer Full(string? desc) => GetOne(desc, Mini.Info, showBegin: true, indent: true);
    public static ExeTimer End(string? desc) => GetOne(desc, Mini.Info, showBegin: false, indent: true);
    public static ExeTimer GetEnd(string? desc) => GetOne(desc, Mini.Info, showBegin: false, indent: false);

    public static ExeTimer GetFull(string? desc, IKXLogger logger) => GetFull(desc, logger.Info);
    public static ExeTimer GetEnd(string? desc, IKXLogger logger) => GetEnd(desc, logger.Info);
    public static ExeTimer GetFullIndent(string? desc, IKXLogger logger) => GetFullIndent(desc, logger.Info);
    public static ExeTimer GetEndIndent(string? desc, IKXLogger logger) => GetEndIndent(desc, logger.Info);

    public static ExeTimer GetFull(string? desc, Action<string>? display) => GetOne(desc, display, showBegin: true, indent: false);
    public static ExeTimer GetEnd(string? desc, Action<string>? display) => GetOne(desc, display, showBegin: false, indent: false);
    public static ExeTimer GetFullIndent(string? desc, Action<string>? display) => GetOne(desc, display, showBegin: true, indent: true);
    public static ExeTimer GetEndIndent(string? desc, Action<string>? display) => GetOne(desc, display, showBegin: false, indent: true);

    /// <summary>Measures only.</summary>
    public static ExeTimer GetSilent(string? desc) => GetOne(desc, null, showBegin: false, indent: false);

    public static ExeTimer GetOne(string? desc, Action<string>? display, bool showBegin, bool indent) =>
        Disabled ? DummyInstance : new(desc, display, showBegin, indent);

    public TimeSpan Elapsed => stopwatch?.Elapsed ?? TimeSpan.Zero;

    /// <summary>Ticks of 100 ns.</summary>
    public long Result => Elapsed.Ticks;

    public string ResultStr => stopwatch is null ? "Disabled" : Elapsed.FormatTimeSpanShort();

    public void Dispose()
    {
        if (stopwatch is null || Interlocked.Exchange(ref disposed, 1) == 1)
            return;
        stopwatch.Stop();
        // The thread that ends a timer may be another one, which then has none to close.
        if (indent && depth > 0 && --depth == 0)
            Interlocked.Decrement(ref activeThreads);
        Write("{0}⏂⏂ [{1}] ，耗时 [{2}]。");
    }

    /// <summary>Ends the timer and returns its <see cref="Result"/>.</summary>
    public long DisposeEx()
    {
        Dispose();
        return Result;
    }

    private void Write(string format)
    {
        if (desc is not null)
            display?.Invoke(format.f(new string(' ', level * IndentSpace), desc, ResultStr));
    }
}
