using KXFrameWork.Rpc.SignalR;

namespace KXFrameWork.Rpc.Sample;

/// <summary>The suite against a hub, for developers: what comes of it is in the log.</summary>
public static class KXRpcBySignalRSelfTests
{
    public static void SelfTest(string url) => KXRpcSampleFixture.Do("SignalR", Clients(url));

    public static void SelfTestSimple(string url) =>
        Start(() => KXRpcSampleFixture.DoAsyncSimple("[" + url + "] KXService/SignalR", Clients(url), true, true, true));

    public static void SelfTestLargeBuf(string url) => Start(() => KXRpcSampleFixture.DoLargeBufAsync(Clients(url)));

    public static void SelfTestServerUpdate(string url, string key, int total, int interval) =>
        Start(() => KXRpcSampleFixture.ServerUpdate(Clients(url), url, key, total, interval));

    public static void SelfTestServerUpdateAndMultiMirror(string url, string key, int total, int interval) =>
        Start(() => KXRpcSampleFixture.ServerUpdateAndMultiMirror(Clients(url), url, key, total, interval, true));

    private static Func<IRpcClient> Clients(string url) => () => KXRpcBySignalRFacade.Create(new DummyRpcClientContext(smart: true), url);
    private static void Start(Func<Task> test) => Task.Run(test).CatchAndLog();
}
