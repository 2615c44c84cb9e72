using System.Net;
using System.Net.Sockets;

namespace MLib;

public static class NetUtilsG
{
    private const int SIO_UDP_CONNRESET = unchecked((int)0x9800000C);

    /// <summary>Null when the host has none.</summary>
    public static IPAddress? GetIPV4(string host) =>
        Dns.GetHostAddresses(host).FirstOrDefault(static one => one.AddressFamily == AddressFamily.InterNetwork);

    /// <summary>On Windows, a peer that is gone makes the next receive fail otherwise.</summary>
    public static void DisableUDP_CONN_RESET(UdpClient udpclient)
    {
        try
        {
            udpclient.Client.IOControl(SIO_UDP_CONNRESET, new byte[sizeof(int)], null);
        }
        catch
        {
            // Other platforms have no such switch, nor the trouble.
        }
    }
}
