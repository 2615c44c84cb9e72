using System.Net;
using System.Net.Sockets;

namespace KXFrameWork.Net;

/// <summary>Sends pings that nobody on the way may cut.</summary>
/// <param name="replyTo">Who gets the answers.</param>
internal sealed class PingSocket : IDisposable
{
    private readonly IPEndPoint replyTo;
    private readonly Socket socket;

    public PingSocket(IPEndPoint server, IPEndPoint replyTo)
    {
        this.replyTo = replyTo;
        socket = new(server.AddressFamily, SocketType.Dgram, ProtocolType.Udp);
        // Only the older protocol has this; the newer never cuts datagrams on their way.
        if (server.AddressFamily == AddressFamily.InterNetwork)
            socket.DontFragment = true;
        KCPGlobalOptions.DisableUDP_CONN_RESET(socket);
        socket.Connect(server);
    }

    /// <returns>False when the machine itself refuses it as too long.</returns>
    public bool Ping(int size)
    {
        var filler = new byte[size - DataPackUtils.UDP_PAYLOAD_OFFSET];
        // What can be compressed could pass where other data of that size doesn't.
        Random.Shared.NextBytes(filler);
        using var datagram = DataPackUtils.PackUDPPing(Random.Shared, replyTo, filler);
        try
        {
            socket.Send(datagram.Data.AsSpan(0, size));
        }
        catch (SocketException e)
        {
            return e.SocketErrorCode != SocketError.MessageSize;
        }
        return true;
    }

    public void Dispose() => socket.Dispose();
}
