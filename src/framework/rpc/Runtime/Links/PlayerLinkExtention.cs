/*
 * Adds shorthands to a link: ways to send, a copy of its traffic figures, its remote address and a
 * note of its end. The senders all finish in the link's own Send and return its result; they
 * differ in what they check first and in whether they ask for compression. No state is kept here.
 */
using System.Text;

namespace KXFrameWork.Net;

public static class PlayerLinkExtention
{
    /// <summary>Longer messages are worth compressing.</summary>
    private const int ZipFrom = 1024;

    public static bool IsDisconnectedGracefully(this IPlayerLink link) => link.Status == PlayerLinkStatus.Disconnected;

    /// <summary>Notes an orderly end, unless the link does so itself, as it does with any other.</summary>
    public static void SafeLogEndStatus(this IPlayerLink link, IKXLogger logger)
    {
        if (link.IsDisconnectedGracefully() && !KCPClientLoggers.MainCtrl.IsDebugEnabled)
            logger.Info(link.VerboseStatus);
    }

    public static BasicPlayerLinkSendRecvInfo GetBasicSendRecv(this IPlayerLink link)
    {
        // The counters are read one after another while the link may go on counting, so the
        // figures needn't belong to the same instant.
        var info = link.DebugInfo;
        return new()
        {
            RawSentCount = info.RAWSendBandwidth.CountAll,
            RawRecvCount = info.RAWRecvBandwidth.CountAll,
            RawSentSize = info.RAWSendBandwidth.SizeAll,
            RawRecvSize = info.RAWRecvBandwidth.SizeAll,
            AppSentCount = info.AppData.Send.Count,
            AppRecvCount = info.AppData.Recv.Count,
            AppSentSize = info.AppData.Send.Size,
            AppRecvSize = info.AppData.Recv.Size,
        };
    }

    /// <summary>Sends a text as UTF-8.</summary>
    public static bool Send(this IPlayerLink client, string s, bool backGround)
    {
        // The rented size is an upper bound, so only the bytes really written are sent. The buffer
        // is released on return; Send must be done with it by then.
        using var bytes = BufferFromPool.Rent(nameof(PlayerLinkExtention), Encoding.UTF8.GetMaxByteCount(s.Length));
        var size = Encoding.UTF8.GetBytes(s, bytes.Data);
        return client.Send(bytes.Data!, 0, size, backGround, zip: false);
    }

    /// <returns>False when there is nothing to send, or nobody to send it.</returns>
    public static bool Send(this IPlayerLink? client, byte[]? data, bool backGround) =>
        client is not null && data is { Length: > 0 } && client.Send(data, 0, data.Length, backGround, zip: false);

    /// <summary>
    /// 1024 bytes go out plain, 1025 zipped. Null data throws here.
    /// </summary>
    public static bool SendForgroundAutoZip(this IPlayerLink client, byte[] data) =>
        client.Send(data, 0, data.Length, backGround: false, zip: data.Length > ZipFrom);

    /// <summary>
    /// Gives defaultValue when the link or its end point is null, or nothing visible precedes the
    /// colon.
    /// </summary>
    public static string? RemoteIP(this IPlayerLink? client, string? defaultValue) =>
        client?.RemoteEndPointDisplayOnly is { } remote && remote.LeftPart(':') is { } ip && ip.Visible() ? ip : defaultValue;
}
