using System.Net;
using System.Net.Sockets;
using RoomPeer;

namespace KXFrameWork.Net.Tests;

/// <summary>Stands between one link and its room, and does to their datagrams what it is told.</summary>
internal sealed class BadNet : IDisposable
{
    private readonly Socket near = Loopback(), far = Loopback();
    private readonly Func<byte[], byte[]?> fate;
    private EndPoint? client;

    /// <param name="fate">What arrives of a datagram; null when it is lost. One at a time.</param>
    public BadNet(RoomServer server, Func<byte[], byte[]?> fate)
    {
        this.fate = fate;
        _ = Carry(near, () => (far, server.EndPoint));
        _ = Carry(far, () => (near, client!));
    }

    public int Port => ((IPEndPoint)near.LocalEndPoint!).Port;

    public void Dispose()
    {
        near.Dispose();
        far.Dispose();
    }

    private static Socket Loopback()
    {
        var socket = new Socket(AddressFamily.InterNetwork, SocketType.Dgram, ProtocolType.Udp);
        socket.Bind(new IPEndPoint(IPAddress.Loopback, 0));
        return socket;
    }

    private async Task Carry(Socket from, Func<(Socket, EndPoint)> way)
    {
        var datagram = new byte[2048];
        while (true)
            try
            {
                var got = await from.ReceiveFromAsync(datagram, new IPEndPoint(IPAddress.Any, 0)).ConfigureAwait(false);
                // Later ones may be the link's pings, which have a socket of their own.
                if (from == near)
                    client ??= got.RemoteEndPoint;
                byte[]? arrives;
                lock (fate)
                    arrives = fate(datagram[..got.ReceivedBytes]);
                var (socket, to) = way();
                if (arrives is not null)
                    socket.SendTo(arrives, to);
            }
            catch (ObjectDisposedException)
            {
                return;
            }
            catch (SocketException)
            {
                // The other side is gone, or this one.
                if (from.SafeHandle.IsClosed)
                    return;
            }
    }
}
