namespace KXFrameWork.Net;

public enum UDPDataTypeTag : byte
{
    NONE,
    KCP,

    /// <summary>Comes back as <see cref="PONG"/>, of the same size, when datagrams of that size pass.</summary>
    PING,
    PONG,
}
