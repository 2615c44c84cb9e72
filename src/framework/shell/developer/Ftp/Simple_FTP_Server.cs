using System.Globalization;
using System.Net.Sockets;
using KXFrameWork.Dynamic;
using MLib.Files;

namespace KXFrameWork.Common;

/// <summary>Shows developers a folder of the game. The option "FtpPort.txt" starts one for the program's own folder.</summary>
public sealed class Simple_FTP_Server : IDisposable
{
    private const int LowestPort = 1025;

    private static readonly IKXLogger logger = KXLogManager.GetLogger("FTPSvr");
    private static readonly bool alwaysRestart = KXRuntimeOptions.Has("WebHost_ForceRestartWhenResumed", false);

    private static Simple_FTP_Server? current;

    private readonly Lock sync = new();
    private readonly string root, ip;
    private FtpServer? server;

    private Simple_FTP_Server(string root, int port, string ip)
    {
        (this.root, this.ip) = (root, ip);
        server = Start(port);
        ApplicationEventHub.OnExit += Dispose;
        ApplicationEventHub.onResumed += Resume;
    }

    /// <summary>0 when it has ended.</summary>
    public int Port => server?.Port ?? 0;

    public static Simple_FTP_Server Create(string root, int port, string ip) => new(root, port, ip);
    public static Simple_FTP_Server CreateInProjectRoot(int port, string ip) => new(PlatformAware.ProjectRoot!, port, ip);

    /// <summary>Soon, on another thread. A server that is on the right port already stays, unless it is to be made anew.</summary>
    /// <param name="dispose">Runs before a server ends.</param>
    /// <param name="onRet">Gets the port of a new one.</param>
    public static void TryRestartByConfig(bool forceRestart, Action dispose, Action<int> onRet) => KXSharedPoolFiber.TheOne.Enqueue(() =>
    {
        if (forceRestart)
            End(dispose);
        if (KXRuntimeOptions.FilePath("FtpPort.txt").TryReadAllText() is not { } text)
            return;
        if (!int.TryParse(text.Trim(), NumberStyles.None, CultureInfo.InvariantCulture, out var port) || port is < LowestPort or > ushort.MaxValue)
        {
            DefaultLogger.Booter.Warn("FtpPor.txt内容错误: [" + text + "]");
            return;
        }
        if (current?.Port == port)
            return;
        End(dispose);
        try
        {
            current = CreateInProjectRoot(port, "all");
        }
        catch (Exception e)
        {
            logger.Error("FTP服务器启动失败 [{0}] {1}", port, e.Message);
            return;
        }
        onRet(port);
    });

    public void EndServer()
    {
        ApplicationEventHub.OnExit -= Dispose;
        ApplicationEventHub.onResumed -= Resume;
        lock (sync)
        {
            server?.Dispose();
            server = null;
        }
    }

    public void Dispose() => EndServer();

    private static void End(Action dispose)
    {
        dispose();
        current?.Dispose();
        current = null;
    }

    /// <summary>Some platforms take the port away from programs in the background.</summary>
    private void Resume(float away)
    {
        if (!alwaysRestart && !PlatformAware.IsRunningInIOS)
            return;
        lock (sync)
        {
            if (server is not { Port: var port } old)
                return;
            old.Dispose();
            server = Start(port);
        }
    }

    private FtpServer Start(int port) => FtpConfig.Start(root, port, ip, Report);

    private static void Report(Exception e)
    {
        if (e is SocketException socket)
            logger.Error("FTPServer错误: SocketErrorCode[{0}] ErrorCode[{1}] NativeErrorCode[{2}]", socket.SocketErrorCode, socket.ErrorCode, socket.NativeErrorCode);
        logger.Error(e, "FTPServer错误");
    }
}

/// <summary>A file server for when the game's own code is missing, so that a developer can send it.</summary>
public sealed class FTP_Server_VeryBasic : IDisposable
{
    private FtpServer? server;

    private FTP_Server_VeryBasic(string root, int port, string ip) =>
        server = FtpConfig.Start(root, port, ip, static e => MLibMin.Error($"FTPServer错误{e}"));

    public static FTP_Server_VeryBasic CreateInProjectRoot(int port, string ip)
    {
        // The framework, which reads them otherwise, belongs to the code that is missing.
        DeveloperServices.ReadSettings();
        return new(PlatformAware.ProjectRoot!, port, ip);
    }

    public void EndServer() => Interlocked.Exchange(ref server, null)?.Dispose();
    public void Dispose() => EndServer();
}
