namespace KXFrameWork.Common;

public static class KXLogManagerConfig
{
    /// <summary>Leaves the logging stack out: loggers write to the console only.</summary>
    public static bool UseDefaultMiniLogManager { get; set; }
}
