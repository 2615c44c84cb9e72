using System.Net;
using System.Net.Sockets;
using System.Security.Cryptography;

namespace KXFrameWork.Net;

/// <summary>
/// Gives each ping job a slot and a secret of its own, as long as there are slots. It holds the port and answers nobody yet.
/// </summary>
public sealed class UDPPingServer(int serverPort, int maxSlot)
{
    private readonly int[] secrets = new int[maxSlot];
    private readonly Queue<int> freeSlots = new(Enumerable.Range(0, maxSlot));
    private UdpClient? udpClient;

    public UDPPingServer Start()
    {
        udpClient ??= new UdpClient(serverPort);
        return this;
    }

    /// <param name="alive">How many had a slot before.</param>
    /// <param name="slot">-1 when there is none.</param>
    public bool StartNewJob(out int alive, out int slot, out int secret, out int port)
    {
        port = serverPort;
        lock (freeSlots)
        {
            alive = maxSlot - freeSlots.Count;
            if (!freeSlots.TryDequeue(out slot))
            {
                (slot, secret) = (-1, 0);
                return false;
            }
            secret = secrets[slot] = RandomNumberGenerator.GetInt32(int.MaxValue);
            return true;
        }
    }
}

/// <summary>Sends the first 32 bytes of each ping back to where it came from.</summary>
public sealed class UDPPingServerLite(int port)
{
    private static readonly IKXLogger logger = KXLogManager.GetLogger("UdpPingSvr");

    private UdpClient? udpClient;

    public UDPPingStatus Status { get; } = new();

    public UDPPingServerLite Start()
    {
        udpClient = new UdpClient(port);
        NetUtilsG.DisableUDP_CONN_RESET(udpClient);
        new KXThread("UDPPingSvr", background: true, Loop).Start();
        return this;
    }

    public void Stop() => Mini.SafeCloseSock(ref udpClient);

    private void Loop()
    {
        while (Volatile.Read(ref udpClient) is { } socket)
            try
            {
                var from = new IPEndPoint(IPAddress.Any, 0);
                Answer(socket, socket.Receive(ref from), from);
            }
            catch (Exception) when (Volatile.Read(ref udpClient) is null)
            {
                break;
            }
            catch (SocketException e) when (e.SocketErrorCode == SocketError.NetworkReset) { }
            catch (Exception e)
            {
                var error = e is SocketException socketError ? $"{socketError.ErrorCode} {socketError.SocketErrorCode} {e.Message}" : e.Message;
                logger.ErrorByInterval(60, "UDP接收异常[{0}]", error);
                Thread.Sleep(1000);
            }
        Mini.Success("UDPPingServerLite后台线程终止");
    }

    private void Answer(UdpClient socket, byte[] datagram, IPEndPoint from)
    {
        Status.LastActive = DateTime.UtcNow;
        if (datagram.Length <= sizeof(int) || BinOp.DecodeInt(datagram, 0) != UDPPingClientLite.PROTOCAL_TAG)
        {
            Status.TrashBytes += datagram.Length;
            Status.TrashCount++;
            return;
        }
        Status.Bytes += datagram.Length;
        Status.Count++;
        try
        {
            socket.Send(datagram, Math.Min(datagram.Length, UDPPingClientLite.AnswerSize), from);
        }
        catch (SocketException)
        {
            // Then this ping is lost, as pings are.
        }
    }
}
