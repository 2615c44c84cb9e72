using NLog;
using NLog.Layouts;

namespace KXFrameWork.Common;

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
