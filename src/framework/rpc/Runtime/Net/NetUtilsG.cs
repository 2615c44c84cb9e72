using System.Globalization;
using System.Net;
using System.Net.NetworkInformation;
using System.Net.Sockets;

namespace MLib;

public static class NetUtilsG
{
    private const int SIO_UDP_CONNRESET = unchecked((int)0x9800000C);

    private static readonly HttpClient http = new(HttpHandlers.Create());

    /// <summary>Null when the host has none.</summary>
    public static IPAddress? GetIPV4(string host) =>
        Dns.GetHostAddresses(host).FirstOrDefault(static one => one.AddressFamily == AddressFamily.InterNetwork);

    /// <summary>Reads a text like "10.0.0.1:80"; what is before the last colon may be of version 6.</summary>
    /// <param name="noThrow">Null for an address or a port that isn't one. Without a colon it throws all the same.</param>
    public static IPEndPoint? CreateIPEndPoint(string endPoint, bool noThrow = false)
    {
        var colon = endPoint.LastIndexOf(':');
        if (colon < 0)
            throw new FormatException("Invalid endpoint format");
        if (!IPAddress.TryParse(endPoint.AsSpan(0, colon), out var address))
            return noThrow ? null : throw new FormatException("Invalid ip-adress");
        if (!int.TryParse(endPoint.AsSpan(colon + 1), NumberStyles.None, CultureInfo.InvariantCulture, out var port))
            return noThrow ? null : throw new FormatException("Invalid port");
        return new(address, port);
    }

    public static string GetLocalIPAddress() => GetAllLocalIPAddress().JoinByComma();

    public static string[] GetAllLocalIPAddress() =>
        [.. Dns.GetHostAddresses(Dns.GetHostName(), AddressFamily.InterNetwork).Select(static one => one.ToString())];

    /// <summary>A name for the device, made of its first network card's address. "NA" when that can't be had.</summary>
    public static string GetDeviceIdByMac()
    {
        try
        {
            return NetworkInterface.GetAllNetworkInterfaces() is [var first, ..] ? "MAC" + first.GetPhysicalAddress() : "NA";
        }
        catch
        {
            return "NA";
        }
    }

    /// <summary>In the background.</summary>
    /// <param name="callback">Gets null when it failed.</param>
    public static void DownLoadURLAsync(string url, Action<string?> callback) =>
        Download(url, callback, _ => callback(null)).CatchAndLog();

    /// <summary>Tells the log, in the background, whether there is a page.</summary>
    public static void CheckNetStatus(IKXLogger logger, string url) => Download(
        url, _ => logger.Info("网络正常✓ " + url), e => logger.Warn("网络断开✗ " + url + " " + e.Message)).CatchAndLog();

    /// <inheritdoc cref="DisableUDP_CONN_RESET(Socket)"/>
    public static void DisableUDP_CONN_RESET(UdpClient udpclient) => DisableUDP_CONN_RESET(udpclient.Client);

    /// <summary>On Windows, a peer that is gone makes the next receive fail otherwise.</summary>
    public static void DisableUDP_CONN_RESET(Socket socket)
    {
        try
        {
            socket.IOControl(SIO_UDP_CONNRESET, new byte[sizeof(int)], null);
        }
        catch
        {
            // Other platforms have no such switch, nor the trouble.
        }
    }

    /// <summary>Where the platform has such a thing.</summary>
    public static void TrySetServicePointConnectionLeaseTimeOut(ServicePoint sp, int t) =>
        MLibMin.MLibBasicSupport.TrySetServicePointConnectionLeaseTimeOut(sp, t);

    private static async Task Download(string url, Action<string> done, Action<Exception> failed)
    {
        string text;
        try
        {
            text = await http.GetStringAsync(url).ConfigureAwait(false);
        }
        catch (Exception e)
        {
            failed(e);
            return;
        }
        done(text);
    }
}
