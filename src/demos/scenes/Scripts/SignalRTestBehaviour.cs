using KXFrameWork.Scut.RPC;

namespace KXFrameWork.Demo.Scripts;

/// <summary>Calls a server again and again, whatever happens to the connection. Its methods are for buttons.</summary>
public sealed class SignalRTestBehaviour : Engine.Component
{
    private const float PauseSeconds = 10;
    private const int LongCalls = 3, LongCallMS = 5000;

    /// <summary>The address of "selftests serve 10005".</summary>
    private const string Url = "signalr:http://127.0.0.1:10005";

    private static readonly IKXLogger logger = KXLogManager.GetLogger("Test");

    private IRpcClient? client;

    public void ReCreate() => Connect().Forget();
    public void Disconnect() => client?.Disconnect();
    public void KickMe() => client?.AbortFromLowest("KickMe");

    public void ReConnect()
    {
        client?.Disconnect();
        client?.Connect().CatchAndLog(logger).NoOp();
    }

    protected override void OnStart() => Run().Forget();
    protected override void OnDestroyed() => client?.Dispose();

    private Task Connect()
    {
        client?.Dispose();
        client = RpcClientFactorySmart.CreateWithSmartRetry(Url);
        return client.Connect();
    }

    private async Task Run()
    {
        await Connect();
        for (var i = 0; !this.IsGone(); await Frame.Wait(PauseSeconds))
        {
            if (client is not { IsConnected: true } connected)
            {
                logger.Info("当前没有连接，不进行任何调用测试。");
                continue;
            }
            await KXRpcFacade.Echo1Test(connected);
            var calls = Enumerable.Range(i, LongCalls).Select(seq => LongCall(connected, seq)).ToList();
            logger.Success("LongCall调用出去[{0}, {1}, {2}]", i++, i++, i++);
            await Task.WhenAll(calls);
        }
    }

    private static async Task LongCall(IRpcClient connected, int seq)
    {
        try
        {
            logger.Info("{0}", (await connected.Expect<Boxed<int, int>>().CallAsync3("AsyncDemoService.LongCall", "some", seq, LongCallMS)).Value1);
        }
        catch (Exception e)
        {
            logger.Error(e, "调用失败");
        }
    }
}

/// <summary>Marks a place in test scenes.</summary>
public sealed class WebSocketTestBehaviour : Engine.Component;
