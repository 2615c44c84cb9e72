using KXFrameWork.Rpc.Inner;

namespace KXFrameWork.Rpc;

/// <summary>
/// Calls the methods of a server by their names: <c>await client.Expect&lt;Room&gt;().CallAsync2("Enter", "大厅", 3)</c>. The
/// types of the arguments are those that the caller declares, and the server looks for its method by them.
/// </summary>
public static partial class RpcClientEx
{
    public static RpcClientFor<TRet> Expect<TRet>(this IRpcClient cli) => new(cli);

    /// <summary>Throws when a queue has a call and the application hasn't said that others wait for it.</summary>
    public static void CheckQueueBusyIf(this IRpcClient cli, CallDetail ca, string method)
    {
        if (!cli.ClientContext.WaitWhenQueueBusyAsync && !KXRpcFacade.DisableQueueFeature
            && !cli.IsQueueIdle(ca.QueueId, out var running))
            throw CallQueue.Busy(running!, method);
    }
}
