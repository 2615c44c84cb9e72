namespace KXFrameWork.Common;

/// <summary>How often the memory figure of the cloud log is measured anew, if at all.</summary>
public static class KXSharedMBConfig
{
    public static bool EnableRefreshSystemMem { get; set; }
    public static int RefreshAliLogSystemMemSeconds { get; set; } = 3600;
}
