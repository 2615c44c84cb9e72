namespace KXFrameWork.Rpc;

public static class RpcStringServiceConfig
{
    public static bool DisableAutoDownloadWhenBoot { get; set; } = PlatformAware.IsRunningInEnginePlayer;

    /// <summary>Does without the copy of the last download when there is no new one.</summary>
    public static bool DisableLocalCache { get; set; }

    /// <summary>Writes the texts to a file in the temp folder, for people to read.</summary>
    public static bool DumpWhenSetup { get; set; } = KXRuntimeOptions.Has("BasaltString_Dump", false);

    /// <summary>For programs without a string service.</summary>
    public static void DisableUpDown() => TolvarConfig.DisableKXMethodStringRegister = DisableAutoDownloadWhenBoot = true;
}
