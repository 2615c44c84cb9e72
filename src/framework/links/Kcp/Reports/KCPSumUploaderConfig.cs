namespace KXFrameWork.Net;

/// <summary>Counts from the first upload on.</summary>
public static class KCPSumUploaderConfig
{
    /// <summary>Summaries wait in a queue and leave one after the other, as many links may end at once.</summary>
    public static bool UsingSingleBackgroundRestclient { get; set; } = InConsole(nameof(UsingSingleBackgroundRestclient));

    public static bool LogPostErrorAsDebug { get; set; } = InConsole(nameof(LogPostErrorAsDebug));

    /// <summary>Players have one link at a time, and look at their logs.</summary>
    private static bool InConsole(string name) =>
        PlatformAware.RunInMSConsole && AppConfigLoader.SafeLoadAppConfig($"{nameof(KCPSumUploaderConfig)}.{name}", true);
}
