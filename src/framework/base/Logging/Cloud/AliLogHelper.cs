namespace KXFrameWork.Common;

/// <summary>What the program sets for the cloud log, and what it tells of it.</summary>
public static class AliLogHelper
{
    private static int postCount;

    public static bool AliCloudLogTargetEverRunned { get; internal set; }

    /// <summary>How often lines came.</summary>
    public static int PostCount => Volatile.Read(ref postCount);

    public static string? LogStoreOverrided { get; set; }

    /// <summary>The device that the records name.</summary>
    public static string? DeviceIdUsing { get; internal set; }

    internal static void CountPost() => Interlocked.Increment(ref postCount);
}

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

public sealed class DefaultALiCloudLogSourceAgent : IALiCloudLogSourceAgent
{
    public static string? ApplicationNameOverrided { get; set; }

    public string? OS => Environment.OSVersion.Platform.ToString();
    public string? UserName => "";
    public string? ApplicationName => ApplicationNameOverrided ?? "";
}

/// <summary>Asks the application; the build's own name stands for the system.</summary>
public sealed class EngineALiCloudLogSourceAgent : IALiCloudLogSourceAgent
{
    private static IKXApplication? Application => Solo<IKXApplication>.One;

    public string? OS => Application?.AppPubSN;
    public string? UserName => Application?.UserName;
    public string? ApplicationName => Application?.ProductName;
}
