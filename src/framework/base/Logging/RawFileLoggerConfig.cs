using MLib.Files;

namespace MLib;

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
