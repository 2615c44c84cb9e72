namespace KXFrameWork.Net;

/// <summary>Why a segment left.</summary>
internal enum SendReasonEnum
{
    NONE = 0,
    FIRST = 1,

    /// <summary>No acknowledgement came in time.</summary>
    LOST = 2,

    /// <summary>Later ones were acknowledged.</summary>
    FASTACK = 3,
}
