namespace KXFrameWork.Rpc;

/// <summary>Sends calls from a server to a client. Nobody waits for their results.</summary>
public interface IRpcPusher
{
    /// <param name="protocolState">The transport's object for the connection.</param>
    /// <param name="extraMembers">Travel with the call. They may change once the method has returned.</param>
    Task NotifyAsync(object? protocolState, CallInfoComplexVoid ci, ReadOnlyMemory<object?> extraMembers);
}
