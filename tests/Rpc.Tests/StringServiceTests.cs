/*
 * Checks how RpcStringService finds texts by number: from a server, from a local copy when there
 * is no server, or not at all. A small HttpListener plays the server, answers from the texts
 * dictionary and writes down each request, so the test can count downloads. The steps build on one
 * another, because the table and its configuration are static and the copy is left behind by the
 * earlier downloads.
 */
using System.Net;
using System.Net.Sockets;
using MLib.Files;
using Rpc.Tests.Dispatch;

namespace Rpc.Tests.Strings;

/// <summary>The process has one table of texts, so its tests take turns.</summary>
[Collection("numbered texts")]
public class StringServiceTests
{
    /// <summary>
    /// Initialized before the static constructor's body runs, which passes it on as the configured
    /// address.
    /// </summary>
    private static readonly string url = FindAddress();
    private readonly Dictionary<int, string> texts = new() { [1] = "Old.Method" };
    private readonly List<string> requests = [];

    static StringServiceTests()
    {
        NJson.Link();
        AppConfigLoader.Override(new Dictionary<string, string> { ["Basalt.StringServiceUrl"] = url });
    }

    [Fact]
    public async Task Texts_come_from_the_server_and_from_their_copy_without_one()
    {
        // A copy left by an earlier run would hide the error expected next.
        PlatformAware.InTemp("_BasaltStrings.bytes").Delete();
        Assert.EndsWith("本地尚未有缓存", Assert.Throws<Exception>(() => RpcStringService.TryDownLoadIf("test", -1, force: true)).Message);

        using (var listener = new HttpListener { Prefixes = { url } })
        {
            listener.Start();
            Serve(listener).NoOp();
            RpcStringService.TryDownLoadIf("test", int.MaxValue, force: false);
            Assert.Equal("Old.Method", RpcStringService.GetNameOrThrow(1));
            // Number 1 is already known, so nothing is downloaded here, as the count of requests
            // below confirms.
            RpcStringService.TryDownLoadIf("test", 1, force: false);

            // A number from a newer server is worth one more download, an invented one isn't worth many.
            texts[2] = "New.Method";
            Assert.Equal("New.Method", RpcStringService.GetNameOrThrow(2));
            for (var i = 0; i < 5; i++)
                Assert.Equal("找不到字符串#9", Assert.Throws<Exception>(() => RpcStringService.GetNameOrThrow(9)).Message);
            // One request for the first download and one for number 2; the five questions for 9
            // add none. The space at the end stands before an empty body.
            Assert.Equal(["GET /kxs/BasaltStringService.GetPB ", "GET /kxs/BasaltStringService.GetPB "], requests);

            var context = new TolvarContext("uploads", link: false, cleanPluginMode: true, readyToServe: false);
            context.ScanType(typeof(RoomService));
            await RpcStringService.Upload(context, "test");
            Assert.Matches("""^POST /kxsb/BasaltStringService.Register \[.*"RoomService.Count".*\]$""", requests[^1]);
        }

        // Empties the table while the server is gone, so "New.Method" can only come from the copy.
        RpcStringService.Setup(new Dictionary<int, string>());
        RpcStringService.TryDownLoadIf("test", 2, force: false);
        Assert.True(RpcStringService.TryGetIndex("New.Method", out var index));
        Assert.Equal(2, index);
        RpcStringServiceConfig.DisableLocalCache = true;
        Assert.EndsWith("当前配置禁用本地缓存。", Assert.Throws<Exception>(() => RpcStringService.TryDownLoadIf("test", 2, force: true)).Message);
        RpcStringServiceConfig.DisableLocalCache = false;
    }

    private async Task Serve(HttpListener listener)
    {
        while (listener.IsListening)
        {
            var request = await listener.GetContextAsync();
            using var body = new StreamReader(request.Request.InputStream);
            // Written down before the answer is sent, so a client that has its answer finds its
            // request in the list.
            requests.Add(request.Request.HttpMethod + " " + request.Request.RawUrl + " " + await body.ReadToEndAsync());
            request.Response.Close(
                request.Request.HttpMethod == "GET" ? DirectProtoBufTools.Serialize(texts) : """{"Value1":2,"Value2":"=实加0+"}"""u8.ToArray(),
                willBlock: true);
        }
    }

    private static string FindAddress()
    {
        // Port 0 lets the system pick a free one. The probe lets go of it on return, so that the
        // listener can take it.
        using var probe = new TcpListener(IPAddress.Loopback, 0);
        probe.Start();
        return $"http://127.0.0.1:{((IPEndPoint)probe.LocalEndpoint).Port}/";
    }
}
