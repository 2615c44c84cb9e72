namespace KXFrameWork.Net;

public enum PlayerLinkStatus
{
    /// <summary>Not started.</summary>
    NULL = 0,
    StoppedBeforeStarted = 1,
    InConnect = 2,

    /// <summary>By the server.</summary>
    ConnectRefused = 3,

    /// <summary>By the client, which didn't like the server's answer.</summary>
    ConnectAbandoned = 4,
    Connected = 5,

    // Ended by trouble:

    SendFail = 6,
    ReceiveFail = 7,
    DataError = 8,
    TimedOut = 9,
    InnerException = 10,

    /// <summary>A handler of the link's user threw.</summary>
    CallbackException = 11,

    Closing1 = 12,
    Closing2 = 13,

    /// <summary>Closed in order.</summary>
    Disconnected = 14,
}
