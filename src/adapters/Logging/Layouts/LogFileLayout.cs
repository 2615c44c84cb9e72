using NLog;
using NLog.Layouts;
using NLog.Targets;

namespace KXFrameWork.Common;

/// <summary>The path of a log file. One that leads out of the log folder counts as a name in it.</summary>
internal sealed class LogFileLayout(Layout inner, string folder) : Layout
{
    public static void PutAround(IEnumerable<Target> targets)
    {
        var folder = XmlLogConfigFile.Folder;
        foreach (var file in targets.OfType<FileTarget>())
        {
            file.FileName = new LogFileLayout(file.FileName, folder);
            if (file.ArchiveFileName is { } archive)
                file.ArchiveFileName = new LogFileLayout(archive, folder);
        }
    }

    protected override string GetFormattedMessage(LogEventInfo logEvent)
    {
        var path = Path.GetFullPath(inner.Render(logEvent), folder);
        return path.StartsWith(Path.TrimEndingDirectorySeparator(folder) + Path.DirectorySeparatorChar, StringComparison.Ordinal)
            ? path
            : Path.Combine(folder, Path.GetFileName(path));
    }
}
