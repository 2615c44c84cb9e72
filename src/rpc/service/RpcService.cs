namespace KXFrameWork.Rpc.Impl;

/// <param name="context">What is known of the connection; null when there is none.</param>
public sealed partial class RpcService(IRpcContext? context) : IRpcService
{
    public IRpcContext? Context => context;
}
