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
