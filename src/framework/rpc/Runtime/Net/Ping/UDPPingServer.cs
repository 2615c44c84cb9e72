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
