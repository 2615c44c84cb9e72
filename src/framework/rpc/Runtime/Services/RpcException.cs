namespace KXFrameWork.Rpc;

/// <summary>Thrown by a service method to answer its caller with an error of its choice.</summary>
public class RpcException(ErrorCode ec, string? message, Dictionary<string, object?>? extras = null) : Exception(message)
{
    public RpcException(int ec, string? message, Dictionary<string, object?>? extras = null) : this((ErrorCode)ec, message, extras) { }

    public ErrorCode EC => ec;

    /// <summary>Values that travel to the caller beside the text.</summary>
    public Dictionary<string, object?>? Extras => extras;
}
