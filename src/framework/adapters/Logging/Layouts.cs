using System.Globalization;
using System.Text;
using NLog;
using NLog.Config;
using NLog.LayoutRenderers;
using NLog.Layouts;
using NLog.Targets;
using NLog.Targets.Wrappers;

namespace KXFrameWork.Common;

/// <summary>When the program started, for the name of its log file.</summary>
[LayoutRenderer("appstarttime_mw")]
[ThreadAgnostic]
public sealed class AppStartTimeLayoutRendererMW : LayoutRenderer
{
    private static string start = Now();

    /// <summary>Begins another file.</summary>
    public static void Reset() => start = Now();

    protected override void Append(StringBuilder builder, LogEventInfo logEvent) => builder.Append(start);

    private static string Now() => DateTime.Now.ToString("MMdd-HHmmss", CultureInfo.InvariantCulture);
}

/// <summary>How often the program has been started; nothing in the editor.</summary>
[LayoutRenderer("appruncount")]
[ThreadAgnostic]
public sealed class AppRunCountLayoutRendererMW : LayoutRenderer
{
    protected override void Append(StringBuilder builder, LogEventInfo logEvent)
    {
        var context = XmlLogCoreContext.TheOne;
        if (!context.IsEditor)
            builder.Append(context.AppRunCount);
    }
}

/// <summary>The frame in which a line was written, after an F; after an f the last one, for lines of other threads.</summary>
[LayoutRenderer("framecount_mw")]
public sealed class FrameCountLayoutRendererMW : LayoutRenderer
{
    private const int Shown = 100000;

    protected override void Append(StringBuilder builder, LogEventInfo logEvent)
    {
        if (PlatformAware.NoEngineContext)
            return;
        if (MLibMin.MLibBasicSupport.FrameCount is >= 0 and var frame)
            builder.Append(CultureInfo.InvariantCulture, $"F{frame % Shown:D5} ");
        else if (KXLogManagerALogImplConfig.FrameCountFailBack is { } last)
            builder.Append(CultureInfo.InvariantCulture, $"f{last % Shown:D5} ");
        else
            builder.Append(' ', 7);
    }
}

/// <summary>The folder of the log files.</summary>
[LayoutRenderer("log_path_mw")]
[ThreadAgnostic]
public sealed class LogPathLayoutRendererMW : LayoutRenderer
{
    private readonly string path = XmlLogConfigFile.Folder;

    /// <summary>
    /// Asks for the folder at once. The package initializes layouts with the first line, and then holds locks that the application
    /// may need to answer.
    /// </summary>
    public LogPathLayoutRendererMW()
    {
        Mini.Info(XmlLogConfigFileHelper.EnableInnerLog, "XmlLog的日志目录：[{0}]", path);
    }

    protected override void Append(StringBuilder builder, LogEventInfo logEvent) => builder.Append(path);
}

/// <summary>Counts the lines that a layout makes, and remembers the last one if the targets share it.</summary>
internal sealed class CountedLayout(Layout inner) : Layout
{
    private volatile Tuple<LogEventInfo, string>? last;

    public static void PutAround(IEnumerable<Target> targets)
    {
        var shared = new Dictionary<string, CountedLayout>();
        foreach (var target in targets)
            if (Unwrap(target) is TargetWithLayout { Layout: SimpleLayout { IsFixedText: false } layout } writer)
                writer.Layout = shared.TryGetValue(layout.Text, out var known) ? known : shared[layout.Text] = new(layout);
    }

    private static Target? Unwrap(Target? target) => target is WrapperTargetBase wrapper ? Unwrap(wrapper.WrappedTarget) : target;

    protected override string GetFormattedMessage(LogEventInfo logEvent)
    {
        if (last is { } known && known.Item1 == logEvent)
            return known.Item2;
        var line = inner.Render(logEvent);
        XmlLogCoreStatus.Count(line.Length);
        if (XmlLogCoreConfig.EnableLayoutRenderCache)
            last = new(logEvent, line);
        return line;
    }

    protected override void RenderFormattedMessage(LogEventInfo logEvent, StringBuilder target)
    {
        if (XmlLogCoreConfig.EnableLayoutRenderCache)
        {
            target.Append(GetFormattedMessage(logEvent));
            return;
        }
        var before = target.Length;
        inner.Render(logEvent, target);
        XmlLogCoreStatus.Count(target.Length - before);
    }
}
