namespace KXFrameWork.Rpc;

/// <summary>A server's side of a connection.</summary>
public interface IRpcServerContext
{
    /// <summary>For lines of logs.</summary>
    string? RemoteIpDbgOnly { get; }
}
