using KXFrameWork.Dynamic;

namespace KXFrameWork.Common;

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
