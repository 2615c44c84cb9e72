namespace KXFrameWork.Common;

/// <summary>Host and keys from the program's settings "ALiCloudLog.EndPoint", "ALiCloudLog.AccesskeyId" and "ALiCloudLog.AccessKey".</summary>
public sealed class DefaultALiCloudBasicSettings : IALiCloudBasicSettings
{
    public string? EndPoint => Setting(nameof(EndPoint));
    public string? AccesskeyId => Setting(nameof(AccesskeyId));
    public string? AccessKey => Setting(nameof(AccessKey));
    public string Project => "vu-zero";
    public string LogStore => AliLogHelper.LogStoreOverrided ?? (PlatformAware.IsEditor ? "devonly" : "vozazivaru1");

    /// <summary>A program can have no settings at all.</summary>
    private static string? Setting(string name) =>
        Mini.DefaultOnException(null, () => AppConfigLoader.LoadAppConfigIf("ALiCloudLog." + name));
}
