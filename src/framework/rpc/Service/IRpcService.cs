namespace KXFrameWork.Rpc;

/// <summary>Runs the calls that come from the other side of a connection.</summary>
public interface IRpcService
{
    IRpcContext? Context { get; }
}
