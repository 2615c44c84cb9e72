namespace KXFrameWork.Net;

/// <summary>
/// A reliable connection between a player and a room server that carries messages in order. Its events come on its own
/// threads, which handlers must not hold up; one that throws ends the link.
/// </summary>
public interface IPlayerLink
{
    /// <summary>Names it in logs.</summary>
    uint DisplayName { get; }

    string VerboseStatus { get; }
    PlayerLinkStatus Status { get; }

    /// <summary>Oldest first.</summary>
    IEnumerable<PlayerLinkStatus> StatusHistory { get; }

    /// <summary>A link that is closed before its start ends when it is started.</summary>
    void CloseGracefully();

    /// <inheritdoc cref="CloseGracefully"/>
    void CloseForcefully(string reason);

    /// <summary>While true, messages wait; then they leave together.</summary>
    bool SuspendFlush { set; }

    /// <returns>False when it isn't connected.</returns>
    bool Send(byte[] data, int offset, int size, bool backGround, bool zip);

    event RecvDataHandler? RecvData;

    /// <summary>With each new status.</summary>
    event Action<IPlayerLink, PlayerLinkStatus>? Event;

    /// <summary>Belongs to the link's owner.</summary>
    object? State { get; }

    /// <summary>The protocol's own state, for diagnostics.</summary>
    object? Secret { get; }

    PlayerLinkDebugInfo DebugInfo { get; }

    /// <summary>"address:port", empty while it isn't known.</summary>
    string RemoteEndPointDisplayOnly { get; }

    /// <summary>Bytes that wait to be sent.</summary>
    int SendingSize { get; }
}
