/*
 * Tests a client that reaches its server inside the same process, and the factory that picks a
 * client by the scheme of an address. Bell is the service: Mirror, Ring and Break answer calls,
 * while Hear receives what Ring pushes back through the session. The static sources heard and Gone
 * carry the push and the reason of the disconnect to the waiting test. Both can be set just once,
 * so Ring may run once per process.
 */
using KXFrameWork.Scut.RPC;

namespace Rpc.Tests.Client;

/// <summary>A client whose server is its own process.</summary>
public class LocalTests
{
    private static readonly TaskCompletionSource<string> heard = new();

    /// <summary>
    /// Adds Bell before the first test runs, so that its methods can be found by name.
    /// </summary>
    static LocalTests() => DorrinTolvarDefault.AddTypes(typeof(Bell));

    [Fact]
    public async Task Calls_run_in_the_process_and_come_back_as_pushes()
    {
        var client = await RpcClientFactorySmart.ConnectAsync("local:anywhere");
        Assert.Equal(("domain", "Fake", true), (client.Protocol, client.URL, client.IsConnected));
        Assert.Equal(11, (await client.Expect<ComplexSampleDTO>().CallAsync1("Bell.Mirror", ComplexSampleDTO.CreateMW())).Age);
        // Has to come before Dispose, because Ring also subscribes to the disconnect that is
        // awaited at the end.
        await client.CallAsync1("Bell.Ring", "当");
        Assert.Equal("当 96|青岚", await heard.Task);
        Assert.Equal("[1001] 哑了", (await Assert.ThrowsAsync<RpcExceptionClient>(() => client.CallAsync0("Bell.Break"))).Message);

        client.Dispose();
        Assert.Equal("客户端主动关闭", await Bell.Gone.Task);
    }

    [Fact]
    public void A_scheme_has_to_be_known()
    {
        Assert.True(RpcClientFactorySmart.Support("local"));
        // Schemes are compared with case: "local" is known, "Local" isn't.
        Assert.False(RpcClientFactorySmart.Support("Local:x"));
        Assert.Equal("不支持的RPC协议[tcp:x]", Assert.Throws<Exception>(() => RpcClientFactorySmart.Create("tcp:x")).Message);
        // An address that can't be taken apart comes back as it was, with nulls beside it; one
        // with a numeric host yields that host and keeps its spelling.
        Assert.Equal([(null, null, "x:1")], RpcClientFactorySmart.TryResolveDNS("x:1", DefaultLogger.One));
        Assert.Equal([("解析", "127.0.0.8", "HTTP://127.0.0.8/a")], RpcClientFactorySmart.TryResolveDNS("HTTP://127.0.0.8/a", DefaultLogger.One));
    }

    [KXService("Test")]
    public sealed class Bell
    {
        public static readonly TaskCompletionSource<string> Gone = new();

        [KXInject] public RpcServerSession? Session { get; set; }
        [KXInject] public ActionExtraDemoType? Extra { get; set; }

        [KXSMethodLong] public static ComplexSampleDTO Mirror(ComplexSampleDTO dto) => dto;
        [KXSMethodLong] public static void Break() => throw new RpcException(1001, "哑了");
        [KXSMethodLong] public static void Hear(string text) => heard.SetResult(text);

        [KXSMethodLong]
        public async Task Ring(string text)
        {
            Session!.EvtDisconnect += static (_, reason) => Gone.SetResult(reason);
            await Session.NotifyAsync("Bell.Hear", text + " " + Extra);
        }
    }
}
