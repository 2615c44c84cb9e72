using System.Buffers.Binary;
using System.Globalization;
using System.Net;
using System.Net.Sockets;
using System.Security.Cryptography;
using System.Text;

namespace Merrow.Test;

/// <summary>Checks the frames of its clients and says how long they were.</summary>
public sealed class TCPServer : IDisposable
{
    private const int KeepAlive = 4, LongestFrame = 65_536;

    private static readonly IKXLogger logger = KXLogManager.GetLogger("TCPTestSvr");

    private readonly TcpListener listener;
    private int clientCount;
    private volatile bool disposed;

    /// <param name="port">0 takes any.</param>
    /// <param name="address">Without one only this machine can connect.</param>
    public TCPServer(int port = 0, IPAddress? address = null)
    {
        listener = new(address ?? IPAddress.Loopback, port);
        listener.Start();
    }

    public int Port => ((IPEndPoint)listener.LocalEndpoint).Port;
    public int ClientCount => Volatile.Read(ref clientCount);

    /// <summary>Serves clients until somebody disposes of the server.</summary>
    public async Task Run()
    {
        while (true)
        {
            TcpClient client;
            try
            {
                client = await listener.AcceptTcpClientAsync().ConfigureAwait(false);
            }
            catch (Exception) when (disposed)
            {
                return;
            }
            catch (SocketException)
            {
                // Of one client, who left before it was his turn.
                continue;
            }
            Interlocked.Increment(ref clientCount);
            Serve(client).CatchAndLog(logger).NoOp();
        }
    }

    public void Dispose()
    {
        disposed = true;
        listener.Dispose();
    }

    private async Task Serve(TcpClient client)
    {
        var remote = client.Client.RemoteEndPoint;
        var reason = "";
        try
        {
            using (client)
            {
                // Several small frames cost one read.
                var received = new BufferedStream(client.GetStream(), 2 * LongestFrame);
                await using (received.ConfigureAwait(false))
                    await Answer(received, client.GetStream(), remote).ConfigureAwait(false);
            }
        }
        catch (Exception e) when (e is IOException or InvalidDataException)
        {
            reason = e.Message;
        }
        finally
        {
            var left = Interlocked.Decrement(ref clientCount);
            if (reason.Visible())
                logger.Warn("客户端断开: {0} {1} 连接数{2}", remote, reason, left);
            else
                logger.Info("正常断开: {0} 连接数{1}", remote, left);
        }
    }

    /// <summary>Until the client closes.</summary>
    private static async Task Answer(Stream received, NetworkStream answers, EndPoint? remote)
    {
        var buffer = new byte[LongestFrame];
        var head = buffer.AsMemory(0, TCPClientTest.Head.Length);
        await received.ReadExactlyAsync(head).ConfigureAwait(false);
        if (!head.Span.SequenceEqual(TCPClientTest.Head))
            throw new InvalidDataException("垃圾头");
        logger.Info("头[{0,4}] @{1}", head.Length, remote);
        while (await received.ReadAtLeastAsync(buffer.AsMemory(0, sizeof(int)), sizeof(int), throwOnEndOfStream: false).ConfigureAwait(false) == sizeof(int))
        {
            var length = BinaryPrimitives.ReadInt32LittleEndian(buffer);
            if (length is < 0 or > LongestFrame)
                throw new InvalidDataException("数据错误");
            var frame = buffer.AsMemory(0, length);
            await received.ReadExactlyAsync(frame).ConfigureAwait(false);
            if (length == KeepAlive)
                continue;
            var bye = frame.Span.SequenceEqual(TCPClientTest.Bye);
            if (!bye && length > MD5.HashSizeInBytes
                && !MD5.HashData(frame.Span[MD5.HashSizeInBytes..]).AsSpan().SequenceEqual(frame.Span[..MD5.HashSizeInBytes]))
                throw new InvalidDataException("收到的数据校验失败");
            logger.Info(bye ? "Bye      @{1}" : "[{0,6}] @{1}", length, remote);
            await answers.WriteAsync(TCPClientTest.Frame(Encoding.UTF8.GetBytes(bye ? "Bye" : length.ToString(CultureInfo.InvariantCulture)))).ConfigureAwait(false);
        }
    }
}

public static class TCPServerTest
{
    /// <summary>Serves clients of this machine until the program ends.</summary>
    public static async Task Do(int port)
    {
        using var server = new TCPServer(port);
        await server.Run().ConfigureAwait(false);
    }
}
