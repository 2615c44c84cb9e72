/*
 * Turns marker files under Folder into switches that a connection reads through
 * IScutSocketOptionsDevOnly. The constructor looks for the files once, so a file added or removed
 * later changes nothing for this instance. Outside the editor each switch is off.
 */
namespace KXFrameWork.Scut;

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

    /// <summary>
    /// Only the file's existence counts, not its content; IsEditor is tested first, so outside the
    /// editor the disk is not touched.
    /// </summary>
    private static bool Has(string file) => PlatformAware.IsEditor && File.Exists(Path.Combine(PlatformAware.ProjectRoot ?? "", Folder + file));
}
