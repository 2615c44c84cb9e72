namespace KXFrameWork.Net;

/// <summary>Where a link goes.</summary>
public interface IHasKCPDevInfo : IHasLinkLogs, IHasLazyInterval, IHasBirthDay
{
    /// <summary>As the server sees it.</summary>
    string? ClientEndPoint { get; }

    string? ServerEndPoint { get; }
    byte ClientSessionId { get; }
    ushort ServerSessionId { get; }
    int LoopCount { get; }
    int InstanceSeq { get; }
}
