using System.Net;
using System.Net.Sockets;

namespace KXFrameWork.Net;

partial class KCPClient
{
    private static readonly TimeSpan pingPatience = TimeSpan.FromMilliseconds(400);

    /// <param name="replyTo">This link, as the server sees it: its own socket gets the answers.</param>
    private async Task Probe(IPEndPoint replyTo)
    {
        try
        {
            var server = IPEndPoint.Parse(RemoteEndPointDisplayOnly);
            using var from = new Socket(server.AddressFamily, SocketType.Dgram, ProtocolType.Udp);
            // Only the older protocol has this; the newer never cuts datagrams on their way.
            if (server.AddressFamily == AddressFamily.InterNetwork)
                from.DontFragment = true;
            await from.ConnectAsync(server);
            probe = new(size => Ping(from, replyTo, size), pingPatience);
            await probe.Search(ended.Token);
        }
        catch (OperationCanceledException) { }
        catch (Exception e)
        {
            logger.Error(e, "KXUDPPingHelper运行异常");
        }
    }

    private static bool Ping(Socket from, IPEndPoint replyTo, int size)
    {
        using var datagram = DataPackUtils.PackUDPPing(Random.Shared, replyTo, size);
        try
        {
            from.Send(datagram.Data.AsSpan(0, size));
        }
        catch (SocketException e)
        {
            return e.SocketErrorCode != SocketError.MessageSize;
        }
        return true;
    }
}
