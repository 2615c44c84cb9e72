namespace KXFrameWork.Common;

/// <summary>Set at boot, before anything is saved.</summary>
public static class FileSaverConfig
{
    /// <summary>Gets the name of the disk that is full.</summary>
    public static Action<string>? OnDiskFull { get; set; }

    /// <summary>Where the program keeps its saves if nothing else is said.</summary>
    public static string? DefaultAppSavePath { get; set; }
}
