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
