/*
 * Wraps the layouts of log targets to report the length of each line they render to
 * XmlLogCoreStatus. PutAround gives targets with equal layout text one wrapper; with the cache
 * enabled, the second target can take the finished line from the first, and it isn't counted
 * again.
 */
using System.Text;
using NLog;
using NLog.Layouts;
using NLog.Targets;
using NLog.Targets.Wrappers;

namespace KXFrameWork.Common;

/// <summary>Counts the lines that a layout makes, and remembers the last one if the targets share it.</summary>
internal sealed class CountedLayout(Layout inner) : Layout
{
    /// <summary>
    /// Event and line sit in one immutable tuple, so a thread can't pair an event with another's
    /// line.
    /// </summary>
    private volatile Tuple<LogEventInfo, string>? last;

    public static void PutAround(IEnumerable<Target> targets)
    {
        var shared = new Dictionary<string, CountedLayout>();
        // A wrapped layout is no SimpleLayout any more, so a second call leaves it alone.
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
        // The builder may already hold text: growing from 10 to 55 characters counts as 45.
        var before = target.Length;
        inner.Render(logEvent, target);
        XmlLogCoreStatus.Count(target.Length - before);
    }
}
