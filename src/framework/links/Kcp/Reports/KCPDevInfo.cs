namespace KXFrameWork.Net;

/// <summary>Where a link goes.</summary>
public interface IHasKCPDevInfo
{
    int LoopCount { get; }

    /// <summary>The link's number in the program, from 1.</summary>
    int InstanceSeq { get; }

    byte ClientSessionId { get; }
    ushort ServerSessionId { get; }
    string? ServerEndPoint { get; }

    /// <summary>As the server sees it.</summary>
    string? ClientEndPoint { get; }
}

public static class IHasKCPDevInfoExtensions
{
    /// <summary>The client's address without its port.</summary>
    public static string ClientIP(this IHasKCPDevInfo info, string otherwise) =>
        info.ClientEndPoint?.Split(':')[0] is { } ip && ip.Visible() ? ip : otherwise;
}

public sealed class PlayerLinkDebugInfoKCP : PlayerLinkDebugInfo
{
    /// <summary>What stands before the segments of each datagram.</summary>
    public SRDataSizeCounter UdpHeader { get; } = new();

    /// <summary>What stands before each message.</summary>
    public SRDataSizeCounter KCPUpHeader { get; } = new();
}

public interface IHasBirthDay
{
    /// <summary>In universal time; the minimum until the link has begun.</summary>
    DateTime BirthDay { get; }
}
