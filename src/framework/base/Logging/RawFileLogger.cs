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

public static class RawFileLoggerConfig
{
    private static bool chosen;
    private static string? fileName;

    /// <summary>"_RawLog.txt" in the temp folder unless set; null switches the logger off.</summary>
    public static string? FileName
    {
        get => chosen ? fileName : PlatformAware.TempFolder?.Sub("_RawLog.txt");
        set => (fileName, chosen) = (value, true);
    }
}
