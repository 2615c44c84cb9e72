namespace KXFrameWork.Rpc;

/// <summary>The methods of a service as methods of an object: see <see cref="ServiceStubGen"/>.</summary>
public interface IServiceWrapper
{
    IRpcClient RpcClient { get; set; }
}
