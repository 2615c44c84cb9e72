namespace KXFrameWork.Net;

/// <summary>Kinds of messages.</summary>
public enum KCPUpDataTypeTag : byte
{
    NONE,

    /// <summary>The client introduces itself.</summary>
    HANDSHAKE1,

    /// <summary>The server accepts or refuses.</summary>
    HANDSHAKE2,

    /// <summary>The client tells about its use of the link.</summary>
    HANDSHAKE3,
    CLOSE,
    APP,
    APPZIPPED,

    /// <summary>Behind the last; no message has it.</summary>
    MAX,
}
