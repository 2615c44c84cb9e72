using KXFrameWork.Rpc.Impl;

namespace KXFrameWork.Rpc.Inner;

public sealed partial class RpcClientImpl
{
    /// <summary>What callers wait for while a connect runs. Its result, the reason, ends it.</summary>
    private TaskCompletionSource<string>? connecting;

    /// <summary>Tries once. Who wants to be connected again and again has an adapter for it.</summary>
    public async Task<RpcClientStatus> Connect()
    {
        string key;
        Task<string> canceled;
        lock (SyncObj)
        {
            Mini.ThrowIfFalse(connecting is null, "上层程序编写错误：RpcClient正在连接，无法重入");
            Mini.ThrowIfTrue(Destroyed, "上层程序编写错误：RpcClient已经销毁，无法Connect");
            if (IsConnected)
                return Status;
            Status = RpcClientStatus.Connecting;
            connecting = new(TaskCreationOptions.RunContinuationsAsynchronously);
            canceled = connecting.Task;
            key = $"R{Seq}.{++ConSeq}";
        }

        ClientAdapter.IRpcClientSimple? made = null;
        Exception? failure = null;
        var ok = false;
        try
        {
            made = MakeLink(key);
            var connect = made.ConnectAsync((_, msg) => ClientContext.OnConnectionBroken(msg));
            ok = await Task.WhenAny(connect, canceled).ConfigureAwait(false) == connect && connect.GetAwaiter().GetResult().Ok;
        }
        catch (Exception e)
        {
            failure = e;
        }

        lock (SyncObj)
        {
            connecting = null;
            if (canceled.IsCompleted)
            {
                made?.Destroy(canceled.Result);
                logger.Warn("{0} [{1}] 被取消.", key, URL);
            }
            else if (ok)
            {
                link = made;
                Status = RpcClientStatus.Connected;
                logger.Info("{0} [{1}] 连接成功", key, URL);
            }
            else
            {
                made?.Destroy("连接失败");
                Status = RpcClientStatus.Disconnected;
                logger.Warn(failure, "{0} [{1}] 连接失败, 共重试{2}次.", key, URL, 0);
            }
            return Status;
        }
    }

    private ClientAdapter.IRpcClientSimple MakeLink(string key) =>
        ClientContext.RpcClientAdapterFactory?.Create(key, ClientContext, Plain, createArg, URL) ?? Plain(key, createArg);

    private ClientAdapter.IRpcClientSimple Plain(string key, object? arg) => factory.Create(key, service, arg);
}
