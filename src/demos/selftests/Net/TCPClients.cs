using System.Net.Sockets;

namespace Merrow.Test;

/// <summary>One of the ways to use a socket.</summary>
public interface ITCPClient : IDisposable
{
    Socket Socket { get; }
    void Connect();
    void Send(ReadOnlySpan<byte> data);

    /// <returns>0 when the other side has closed.</returns>
    int Receive(Span<byte> buffer);
}

public interface ITCPClientFactory
{
    /// <summary>One that isn't connected yet.</summary>
    ITCPClient Create(string host, int port);
}

/// <summary>The socket itself.</summary>
public sealed class TCPClientBySock(string host, int port) : ITCPClient
{
    private static readonly IKXLogger logger = KXLogManager.GetLogger("SOCK");

    public Socket Socket { get; } = new(SocketType.Stream, ProtocolType.Tcp);

    public void Connect()
    {
        Socket.Connect(KXDNSCache.ResolveOrCached(host)[0].Address, port);
        SetSockOptions(Socket);
    }

    public void Send(ReadOnlySpan<byte> data) => Check.Equal(data.Length, Socket.Send(data), "Send的返回值不正确");
    public int Receive(Span<byte> buffer) => Socket.Receive(buffer);
    public void Dispose() => Socket.Dispose();

    /// <summary>As the links for actions have them, by the same options.</summary>
    internal static void SetSockOptions(Socket socket)
    {
        if (KXRuntimeOptions.Has("ScutSend_NoDelay", false))
        {
            socket.NoDelay = true;
            logger.Info("socket.NoDelay = true");
        }
        if (!KXRuntimeOptions.Has("ScutSend_NoTimeout", false))
        {
            socket.SendTimeout = 20_000;
            logger.Info("socket.SendTimeout = 20000");
        }
        if (KXRuntimeOptions.Has("ScutSend_Linger10", false))
        {
            socket.LingerState = new(true, 0);
            logger.Info("socket.LingerOption = (true,0)");
        }
    }
}

public sealed class TCPClientSockFactory : SingletonI<TCPClientSockFactory, ITCPClientFactory>, ITCPClientFactory
{
    public ITCPClient Create(string host, int port) => new TCPClientBySock(host, port);
}

/// <summary>A stream over the socket.</summary>
public class TCPClientByTCPClient(string host, int port) : ITCPClient
{
    private readonly TcpClient client = new();

    public Socket Socket => client.Client;
    protected NetworkStream Stream => client.GetStream();

    public void Connect()
    {
        client.Connect(host, port);
        TCPClientBySock.SetSockOptions(Socket);
    }

    public virtual void Send(ReadOnlySpan<byte> data) => Stream.Write(data);
    public virtual int Receive(Span<byte> buffer) => Stream.Read(buffer);

    public void Dispose()
    {
        client.Dispose();
        GC.SuppressFinalize(this);
    }
}

public sealed class TCPClientTCPClientFactory : SingletonI<TCPClientTCPClientFactory, ITCPClientFactory>, ITCPClientFactory
{
    public ITCPClient Create(string host, int port) => new TCPClientByTCPClient(host, port);
}

/// <summary>The stream's asynchronous half, which the caller waits for.</summary>
public sealed class TCPClientTCPClientAsync(string host, int port) : TCPClientByTCPClient(host, port)
{
    public override void Send(ReadOnlySpan<byte> data) => Stream.WriteAsync(data.ToArray()).AsTask().GetAwaiter().GetResult();

    public override int Receive(Span<byte> buffer)
    {
        var bytes = new byte[buffer.Length];
        var count = Stream.ReadAsync(bytes).AsTask().GetAwaiter().GetResult();
        bytes.AsSpan(0, count).CopyTo(buffer);
        return count;
    }
}

public sealed class TCPClientTCPClientAsyncFactory : SingletonI<TCPClientTCPClientAsyncFactory, ITCPClientFactory>, ITCPClientFactory
{
    public ITCPClient Create(string host, int port) => new TCPClientTCPClientAsync(host, port);
}
