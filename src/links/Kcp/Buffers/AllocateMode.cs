namespace KXFrameWork.Net;

/// <summary>Where a buffer's object comes from, and goes back to. Its bytes have a pool of their own.</summary>
public enum AllocateMode
{
    UNKNOWN = 0,

    /// <summary>The buffer is new.</summary>
    NOPOOL = 1,

    // The pools of a server's two ticking threads.

    RED = 2,
    BLUE = 3,

    /// <summary>The pool of the current thread, if it has one.</summary>
    AUTO = 4,
}
