namespace KXFrameWork.Net;

internal enum SegmentCommand : byte
{
    PUSH = 81,
    ACK,

    /// <summary>Asks for the other end's window.</summary>
    WASK,

    /// <summary>Tells the own window.</summary>
    WINS,

    /// <summary>Data that was sent before.</summary>
    REPUSH,
}
