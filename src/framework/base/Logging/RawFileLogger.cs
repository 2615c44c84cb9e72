using MLib.Files;

namespace MLib;

/// <summary>Appends lines to one file, for when the loggers themselves are in doubt. The file is closed after each line.</summary>
public static class RawFileLogger
{
    private static readonly object lockObj = new();

    public static void Log(string? format, params object?[] args)
    {
        if (format is null || RawFileLoggerConfig.FileName is not { } file)
            return;
        var line = LogText.Format(format, args) + Environment.NewLine;
        lock (lockObj)
            File.AppendAllText(file.CreateDirForFile(), line);
    }
}
