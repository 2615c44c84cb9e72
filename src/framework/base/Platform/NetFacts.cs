using System.Globalization;
using System.Net;
using System.Net.NetworkInformation;

namespace MLib;

public static class NetFacts
{
    /// <summary>Reads "address:port". A text without a colon is refused even with <paramref name="noThrow"/>.</summary>
    public static IPEndPoint? CreateIPEndPoint(string endPoint, bool noThrow)
    {
        var colon = endPoint.LastIndexOf(':');
        if (colon < 0)
            throw new FormatException("Invalid endpoint format");
        if (!IPAddress.TryParse(endPoint.AsSpan(0, colon), out var address))
            return noThrow ? null : throw new FormatException("Invalid ip-adress");
        if (!int.TryParse(endPoint.AsSpan(colon + 1), NumberStyles.None, CultureInfo.InvariantCulture, out var port)
            || port > IPEndPoint.MaxPort)
            return noThrow ? null : throw new FormatException("Invalid port");
        return new IPEndPoint(address, port);
    }

    /// <summary>"MAC" and the address of the first network card that has one; "NA" without.</summary>
    public static string GetDeviceIdByMac()
    {
        try
        {
            var address = NetworkInterface.GetAllNetworkInterfaces()
                .Select(card => card.GetPhysicalAddress())
                .FirstOrDefault(mac => mac.GetAddressBytes().Any(b => b != 0));
            return address is null ? "NA" : "MAC" + address;
        }
        catch (Exception)
        {
            return "NA";
        }
    }
}
