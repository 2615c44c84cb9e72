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

/// <summary>For developers who stop in a debugger while a server waits.</summary>
public interface IScutSocketOptionsDevOnly : ISolo
{
    /// <summary>Tells the server of the next one.</summary>
    uint DevFlagToServer { get; }

    bool LetServerKeepIdleConnection { get; }
    bool NoHeartBeat { get; }
    bool NoActionTimeOut { get; }
    string SocketOptionsDesc { get; }
}

/// <summary>A developer switches these on by putting files into the project; players can't.</summary>
public sealed class ScutSocketOptEngineImpl : SingletonI<ScutSocketOptEngineImpl, IScutSocketOptionsDevOnly>, IScutSocketOptionsDevOnly
{
    private const string Folder = "data/KXConfigTable/";

    public ScutSocketOptEngineImpl()
    {
        LetServerKeepIdleConnection = Has("let_server_keep_idle_connection");
        NoHeartBeat = Has("no_heartbeat");
        NoActionTimeOut = Has("no_socket_timedout");
        SocketOptionsDesc = (LetServerKeepIdleConnection ? "[LetServerKeepIdleConnection]" : "")
            + (NoActionTimeOut ? "[NoSocketTimedOut]" : "") + (NoHeartBeat ? "[NoHeartBeat]" : "");
    }

    public uint DevFlagToServer => LetServerKeepIdleConnection ? 1u : 0;
    public bool LetServerKeepIdleConnection { get; }
    public bool NoHeartBeat { get; }
    public bool NoActionTimeOut { get; }
    public string SocketOptionsDesc { get; }

    private static bool Has(string file) => PlatformAware.IsEditor && File.Exists(Path.Combine(PlatformAware.ProjectRoot ?? "", Folder + file));
}
