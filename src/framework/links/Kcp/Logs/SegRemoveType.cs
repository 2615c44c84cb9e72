namespace KXFrameWork.Net;

/// <summary>How a sender learned that a segment had arrived.</summary>
public enum SegRemoveType : byte
{
    NONE = 0,

    /// <summary>The other end had everything up to there.</summary>
    UNA = 1,

    /// <summary>The segment was acknowledged by itself.</summary>
    ACK = 2,
}
