using System.Text;
using NLog;
using NLog.Common;
using NLog.Layouts;
using NLog.Targets;

namespace KXFrameWork.Common;

/// <summary>
/// A file in the log folder. Once it is full another one begins, and of those that are full the last one stays. While it can't be written it has a rest after each attempt, and the lines of that time are lost to it:
/// attempts take long, and whoever logs waits for them.
/// </summary>
[Target(TypeName)]
internal sealed class LogFileTarget : FileTarget
{
    public const string TypeName = "LogFile";

    private const int RestMS = 10_000;

    /// <summary>In bytes. What goes wrong in each frame would fill the disk in an hour or two.</summary>
    private const long Most = 20 << 20;

    /// <summary>In letters. A row or an answer that can't be read may be as large as the memory, and goes into its line as a whole.</summary>
    private const int LongestLine = 1 << 20;

    /// <summary>Asked for here, since the package holds locks later that the application may need to answer.</summary>
    private readonly string folder = XmlLogConfigFile.Folder;

    private long? failed;

    private bool IsResting => failed is { } since && Environment.TickCount64 - since < RestMS;

    protected override void InitializeTarget()
    {
        FileName = new LogFileLayout(FileName, folder, isOfStart: FileName.ToString()!.Contains("${appstarttime_mw}", StringComparison.OrdinalIgnoreCase));
        // With a name of its own: the package takes files that differ by a number, such as those of earlier starts, for full ones.
        if (ArchiveAboveSize <= 0)
            (ArchiveAboveSize, MaxArchiveFiles, ArchiveFileName) = (Most, 1, $"{Name}_full.log");
        if (ArchiveFileName is { } archive)
            ArchiveFileName = new LogFileLayout(archive, folder);
        // It becomes a part of the name, and could lead out of the folder, too.
        ArchiveSuffixFormat = Path.GetFileName(ArchiveSuffixFormat);
        base.InitializeTarget();
    }

    protected override void RenderFormattedMessage(LogEventInfo logEvent, StringBuilder target)
    {
        base.RenderFormattedMessage(logEvent, target);
        if (target.Length > LongestLine)
            target.Remove(LongestLine, target.Length - LongestLine).Append('…');
    }

    protected override void Write(LogEventInfo logEvent) => Try(() => base.Write(logEvent));

    /// <summary>The package may throw nothing here, but tell each line how it went.</summary>
    protected override void Write(IList<AsyncLogEventInfo> logEvents) => Try(() => base.Write([.. logEvents.Select(one =>
        one.LogEvent.WithContinuation(e =>
        {
            if (e is not null)
                failed = Environment.TickCount64;
            one.Continuation(e);
        }))]));

    /// <summary>Only the first failure is heard of.</summary>
    private void Try(Action write)
    {
        if (IsResting)
            return;
        var isFirst = failed is null;
        failed = null;
        try
        {
            write();
        }
        catch
        {
            failed = Environment.TickCount64;
            if (isFirst)
                throw;
        }
    }
}

/// <summary>The path of a log file. One that leads out of the log folder counts as a name in it.</summary>
/// <param name="isOfStart">Each start of the program has a file of its own, two in the same second as well.</param>
internal sealed class LogFileLayout(Layout inner, string folder, bool isOfStart = false) : Layout
{
    private static readonly Dictionary<string, string> taken = [];

    protected override string GetFormattedMessage(LogEventInfo logEvent)
    {
        var path = Path.GetFullPath(inner.Render(logEvent), folder);
        if (!path.StartsWith(Path.TrimEndingDirectorySeparator(folder) + Path.DirectorySeparatorChar, StringComparison.Ordinal))
            path = Path.Combine(folder, Path.GetFileName(path));
        return isOfStart ? Take(path) : path;
    }

    /// <summary>The path, or a similar one if somebody else has it.</summary>
    private static string Take(string path)
    {
        lock (taken)
        {
            if (taken.TryGetValue(path, out var mine))
                return mine;
            mine = path;
            for (var i = 2; !IsFree(mine); i++)
                mine = $"{Path.ChangeExtension(path, null)}-{i}{Path.GetExtension(path)}";
            return taken[path] = mine;
        }
    }

    private static bool IsFree(string path)
    {
        try
        {
            new FileStream(path, FileMode.CreateNew).Dispose();
            return true;
        }
        catch (Exception e) when (e is IOException or UnauthorizedAccessException)
        {
            // What can't be made at all is the target's to report.
            return !File.Exists(path);
        }
    }
}
