namespace MLib;

public static class DebugFileInfo
{
    /// <summary>Stack traces tell files and lines: wherever developers read them.</summary>
    public static bool Has { get; set; } = PlatformImpl.IsEditor || PlatformImpl.RunInMSConsole;
}
