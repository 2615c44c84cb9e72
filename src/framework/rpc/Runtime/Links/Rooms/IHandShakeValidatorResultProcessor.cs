using KXFrameWork.Net;

namespace KXFrameWork.Common;

/// <summary>Answers somebody who wants to connect.</summary>
public interface IHandShakeValidatorResultProcessor
{
    /// <summary>Without an answer.</summary>
    void Ignore();

    void Reject(byte[] retData);

    /// <param name="retData">The client looks at this before it agrees.</param>
    /// <param name="getStateInClientSession">Makes what <see cref="IPlayerLink.State"/> returns.</param>
    IPlayerLinkAsync Accept(
        RecvDataHandler recvDataHandler, Action<IPlayerLink, PlayerLinkStatus> onEvent, byte[] retData,
        Func<IPlayerLinkAsync, object?> getStateInClientSession);

    event Action<IPlayerLinkAsync>? PlayerLinkCreated;
}
