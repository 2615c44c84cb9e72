namespace KXFrameWork.Rpc;

/// <summary>A caller without a connection, as over HTTP.</summary>
public class StatelessRPCServerSession : IRpcContext, IRpcServerContext
{
    public string? UserNameDbgOnly { get; set; }
    public object? AppState { get; set; }
    public IEnumerable<object>? ExtraMembers { get; set; }
    public string? Carrier { get; set; }
    public string? RemoteIpDbgOnly { get; set; }
}
