namespace KXFrameWork.Scut;

/// <summary>Settings of all connections.</summary>
public static class SocketConnectConfig
{
    /// <summary>The largest frame that a server may send, in bytes.</summary>
    public static int MaxFrameSize { get; set; } = 16 << 20;

    /// <summary>Seconds between two lines of statistics.</summary>
    public static int NetTongjiInterval { get; set; } = Solo<ISCutArgs>.One?.NetTongjiInterval ?? 60;

    public static int KeepAliveMaxSeconds { get; set; } = 300;

    /// <summary>For each address of a host, in milliseconds.</summary>
    public static int ConnectTimeout { get; set; } = 5000;

    /// <summary>Waits as long as the system does.</summary>
    public static bool ConnectLegency { get; set; } = KXRuntimeOptions.Has("Scut_ConnectLegency");

    /// <summary>Otherwise they are warnings.</summary>
    public static bool LogNetErrorAsError { get; set; } = KXRuntimeOptions.Has("Log_ScutNetErrorAsError");

    public static bool EnableNoDelay { get; set; } = KXRuntimeOptions.Has("ScutSend_NoDelay");
    public static bool NoSendTimeout { get; set; } = KXRuntimeOptions.Has("ScutSend_NoTimeout");

    /// <summary>What isn't sent when the connection is closed is forgotten.</summary>
    public static bool Linger10 { get; set; } = KXRuntimeOptions.Has("ScutSend_Linger10");

    /// <summary>Looked up when a server can't be reached, to tell whether anything can. Nothing is without an address.</summary>
    public static string ProbeUrl { get; set; } = AppConfigLoader.SafeLoadAppConfig("SocketConnectConfig.ProbeUrl", "");
}
