using System.Net;
using System.Net.Sockets;

namespace KXFrameWork.Common;

/// <summary>A small file server for developers: the usual commands, and data only over connections that the client opens.</summary>
internal sealed class FtpServer : IDisposable
{
    private readonly CancellationTokenSource ended = new();
    private readonly TcpListener listener;
    private readonly FtpFolder folder;
    private readonly NetworkCredential login;
    private readonly Action<Exception> onError;

    /// <param name="port">0 for one that is free.</param>
    /// <param name="onError">Gets what goes wrong, on any thread.</param>
    public FtpServer(FtpFolder folder, IPAddress address, int port, NetworkCredential login, Action<Exception> onError)
    {
        (this.folder, this.login, this.onError) = (folder, login, onError);
        listener = new(address, port);
        listener.Start();
        _ = Accept();
    }

    public int Port => ((IPEndPoint)listener.LocalEndpoint).Port;

    public void Dispose()
    {
        ended.Cancel();
        listener.Dispose();
    }

    private async Task Accept()
    {
        while (!ended.IsCancellationRequested)
        {
            try
            {
                _ = Serve(await listener.AcceptTcpClientAsync(ended.Token).ConfigureAwait(false));
            }
            catch (Exception e) when (!ended.IsCancellationRequested)
            {
                onError(e);
                await Task.Delay(100).ConfigureAwait(false);
            }
            catch
            {
                return;
            }
        }
    }

    private async Task Serve(TcpClient client)
    {
        using (client)
        {
            try
            {
                await new FtpSession(client, folder, login).Run(ended.Token).ConfigureAwait(false);
            }
            catch (Exception e) when (e is OperationCanceledException or IOException)
            {
                // It was silent for too long, or went away.
            }
            catch (Exception e)
            {
                onError(e);
            }
        }
    }
}

/// <summary>Settings of a developer's device. Without a login there are no file servers.</summary>
internal static class FtpConfig
{
    /// <summary>"Ftp.User" and "Ftp.Password".</summary>
    public static NetworkCredential? Login
    {
        get => field ?? (Setting("Ftp.User") is { Length: > 0 } user && Setting("Ftp.Password") is { Length: > 0 } password ? new(user, password) : null);
        set;
    }

    /// <summary>Only this machine, unless the setting "Ftp.Address" names another address of it, or 0.0.0.0 for all.</summary>
    private static IPAddress Address => IPAddress.TryParse(Setting("Ftp.Address"), out var address) ? address : IPAddress.Loopback;

    /// <param name="ip">"all" leaves it to the settings.</param>
    public static FtpServer Start(string root, int port, string ip, Action<Exception> onError) => new(
        new(root), IPAddress.TryParse(ip, out var address) ? address : Address, port,
        Login ?? throw new InvalidOperationException("没有配置Ftp.User和Ftp.Password，FTP服务器不启动"), onError);

    private static string? Setting(string key) => AppConfigLoader.SafeLoadAppConfig(key, null);
}
