/*
 * Turns a failed RPC call or a broken connection into an error in the log; a failed call is
 * answered with a fixed tuple that carries no substitute value and no extras.
 */
namespace KXFrameWork.Component.DemoOnly;

/// <summary>Tells the log what went wrong, and leaves it at that.</summary>
public sealed class DemoRpcClientContext : DummyRpcClientContext
{
    private static readonly IKXLogger logger = KXLogManager.GetLogger("DemoRpc");

    public DemoRpcClientContext() : base(smart: false) => ExtraMembers = null;

    public override (bool, bool Substitute, object? Value, Dictionary<string, object?>? Extras) DefaultOnCallError(
        IRpcClient rpcClient, int conSeq, CallInfo callInfo)
    {
        logger.Error("{0} 调用失败，忽略", callInfo);
        return (true, false, null, null);
    }

    public override void OnConnectionBroken(string? msg) => logger.Error("连接彻底断开[{0}]", msg);
}
