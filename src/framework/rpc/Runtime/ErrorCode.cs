namespace KXFrameWork.Rpc;

/// <summary>How a call ended. Servers send these numbers.</summary>
public enum ErrorCode
{
    Undefined = -2,
    NotCalled = -1,
    Success = 0,
    /// <summary>The connection was missing, or ended before the reply came.</summary>
    NotConnected = 1,
    ProtocolException = 2,
    UserCancel = 3,
    HTTPException = 4,
    /// <summary>The method threw something else than an <see cref="RpcException"/>.</summary>
    MethodInvokeException = 5,
    SerException = 6,
    DeserException = 7,
    VersionError = 8,
    LoadTypeFailed = 9,
    NoMethod = 10,
    ReadHeadError_MaybeBug = 11,
    KXGeneralError_Bug = 12,
    NeedAuth = 13,
    ServiceDefineBug = 14,
    VoidReturnNotEmpty = 15,
    UndefinedTolvar = 16,
    QueueIdMismatch = 17,
    /// <summary>From here on numbers belong to the applications.</summary>
    AppErrorBegin = 1000,
}

/// <summary>Thrown by a service method to answer its caller with an error of its choice.</summary>
public class RpcException(ErrorCode ec, string? message, Dictionary<string, object?>? extras = null) : Exception(message)
{
    public RpcException(int ec, string? message, Dictionary<string, object?>? extras = null) : this((ErrorCode)ec, message, extras) { }

    public ErrorCode EC => ec;

    /// <summary>Values that travel to the caller beside the text.</summary>
    public Dictionary<string, object?>? Extras => extras;
}
