namespace KXFrameWork.Net;

internal enum LinkItemKind
{
    /// <summary>To be sent.</summary>
    Message,

    /// <summary>It arrived.</summary>
    Datagram,
    Close,
    CloseForcefully,
    ReceiveFailed,
}
