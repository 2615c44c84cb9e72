using System.Net;
using System.Net.Sockets;
using KXFrameWork.WebHost;
using KXProtoBuf;

namespace Rpc.WebHost.Tests;

public sealed class WebHostTests : IDisposable
{
    private readonly int port;
    private readonly HttpClient http = new(HttpHandlers.Create());

    public WebHostTests()
    {
        using (var probe = new TcpListener(IPAddress.Loopback, 0))
        {
            probe.Start();
            port = ((IPEndPoint)probe.LocalEndpoint).Port;
        }
        DorrinTolvarDefault.AddTypes(typeof(HallService));
        KXWebHostDefaultServerConfig.AccessKey = "gate";
        http.BaseAddress = new("http://127.0.0.1:" + port);
        Assert.Equal(port, KXWebHostDefaultServer.Start("test", port));
    }

    public void Dispose()
    {
        http.Dispose();
        KXWebHostDefaultServer.Stop("test");
    }

    [Fact]
    public void Developers_call_the_games_services()
    {
        Assert.Equal("hi", KXWebHostRPCClient.Call<string>(false, "127.0.0.1", (uint)port, "HallService.Echo", "hi"));
        Assert.Contains(nameof(OverflowException), Assert.Throws<Exception>(() => KXWebHostRPCClient.Call<byte[]>(http, "HallService.Load", -1)).Message);
        Assert.Contains("服务端找不到远程调用定义 [System.String HallService.Echo(System.Int32)]",
            Assert.Throws<Exception>(() => KXWebHostRPCClient.Call<string>(http, "HallService.Echo", 1)).Message);
    }

    [Theory]
    [InlineData(null)]
    [InlineData("back door")]
    public async Task Without_the_key_nothing_runs(string? key)
    {
        var count = KXWebHostRPCService.CallCount;
        using var request = new HttpRequestMessage(HttpMethod.Post, "/KXRPC") { Content = new ByteArrayContent([1, 2, 3]) };
        if (key is not null)
            request.Headers.TryAddWithoutValidation("X-KX-Key", key);
        using var response = await http.SendAsync(request);
        Assert.Equal((HttpStatusCode.Unauthorized, count), (response.StatusCode, KXWebHostRPCService.CallCount));
        Assert.Equal("KXRPC@WebHost 正常运行", await http.GetStringAsync("/KXPing"));
    }

    [Fact]
    public async Task Values_and_types_have_to_match()
    {
        var call = new RequestInfo { MethodName = "HallService.Echo", OutputTypeString = "System.String", ArgTypeStrings = ["System.String"] };
        Assert.Contains("MW编程错误 ArgTypeStrings.Length != ArgValues.Length", await Post(DirectProtoBufTools.Serialize(call)));
        Assert.Contains("Exception", await Post([255, 255]));

        async Task<string> Post(byte[] body)
        {
            using var request = new HttpRequestMessage(HttpMethod.Post, "/KXRPC") { Content = new ByteArrayContent(body) };
            request.Headers.TryAddWithoutValidation("X-KX-Key", "gate");
            using var response = await http.SendAsync(request);
            Assert.Equal(HttpStatusCode.InternalServerError, response.StatusCode);
            return await response.Content.ReadAsStringAsync();
        }
    }

    [Fact]
    public void It_starts_again_and_says_when_it_cant()
    {
        Assert.Equal(port, KXWebHostDefaultServer.StartIfNot("test", port + 1));
        Assert.Equal(port, KXWebHostDefaultServer.Start("test", port));
        KXWebHostDefaultServer.Stop("test");
        Assert.Equal((false, 0u), (KXWebHostDefaultServer.Running, KXWebHostDefaultServer.Port));
        using var taken = new TcpListener(IPAddress.Any, port);
        taken.Start();
        Assert.Equal(-1, KXWebHostDefaultServer.Start("test", port));
        Assert.False(KXWebHostDefaultServer.Running);
    }
}
