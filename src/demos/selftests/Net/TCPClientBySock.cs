using System.Net.Sockets;

namespace Merrow.Test;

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
