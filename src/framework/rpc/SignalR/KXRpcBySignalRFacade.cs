namespace KXFrameWork.Rpc.SignalR;

/// <summary>Makes clients of a hub from the server's URL, which is followed by "KXRpc" there.</summary>
public static class KXRpcBySignalRFacade
{
    public static IRpcClient Create(string url) => Create(new DummyRpcClientContext(smart: false), url);

    /// <summary>The client isn't connected yet.</summary>
    public static IRpcClient Create(IRpcClientContext clientContext, string url) =>
        KXRpcFacade.Create(clientContext, RpcClientSimpleFactory.Instance, url);

    /// <summary>Asks the sample service of a server for an echo and shows it.</summary>
    public static async Task SelfTestEcho(string url)
    {
        using var client = Create(new DummyRpcClientContext(smart: true), url);
        if (await client.Connect().ConfigureAwait(false) != RpcClientStatus.Connected)
            DefaultLogger.One.Error("连接失败");
        else
            Mini.Info(await client.Expect<string>().CallAsync1("AsyncDemoService.Echo", "HelloWorld").ConfigureAwait(false));
    }
}
