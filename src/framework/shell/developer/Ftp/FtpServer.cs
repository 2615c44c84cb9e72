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
