using System.Net;
using System.Net.Sockets;
using System.Text;

namespace Rpc.Tests.Rest;

public sealed class RestTests : IDisposable
{
    private readonly HttpListener listener = new();
    private readonly string url;
    private readonly List<string> requests = [];
    private string answer = "[1,2]";
    private int status = 200;
    private string host = "";
    private string? location;
    private bool failsOnce;

    public RestTests()
    {
        NJson.Link();
        using (var probe = new TcpListener(IPAddress.Loopback, 0))
        {
            probe.Start();
            url = $"http://127.0.0.1:{((IPEndPoint)probe.LocalEndpoint).Port}/";
        }
        listener.Prefixes.Add(url.Replace("127.0.0.1", "*"));
        listener.Start();
        Serve().NoOp();
    }

    public void Dispose() => listener.Close();

    [Theory]
    [InlineData("http://h/", "Rooms.All", "x", true, "http://h/kxs/Rooms.All?_tolvar=x")]
    [InlineData("http://h", "Rooms.All", null, true, "http://h/kxs/Rooms.All")]
    [InlineData("http://h", "Rooms.Add", null, false, "http://h/kxsb/Rooms.Add")]
    [InlineData("http://h", " ", "x", true, "http://h")]
    public void A_method_has_an_address(string url, string method, string? tolvar, bool noarg, string full) =>
        Assert.Equal(full, KXRestful.MakeUrl(url, method, tolvar, noarg));

    [Fact]
    public async Task Arguments_travel_in_the_address_or_as_json()
    {
        Assert.Equal("1 2", string.Join(' ', (await KXRestful.GetAsync<int[]>(url, "Rooms.Find", "x", ("text", "a b/c"), ("open", true), ("ids", new[] { 1 })))!));
        Assert.Equal("[1,2]", await KXRestful.GetAsync(url, "Rooms.Find", null, ("day", DayOfWeek.Friday), ("n", 1.5)));
        Assert.Equal("1 2", string.Join(' ', (await KXRestful.PostAsync<object, int[]>(url, "Rooms.Add", null, new { Name = "大厅" }))!));
        Assert.Equal(
        [
            "GET /kxs/Rooms.Find?_tolvar=x&text=a+b%2fc&open=True&ids=%5b1%5d application/json ",
            "GET /kxs/Rooms.Find?day=Friday&n=1.5 */* ",
            """POST /kxsb/Rooms.Add application/json {"Name":"大厅"}""",
        ], requests);

        status = 500;
        await Assert.ThrowsAsync<HttpRequestException>(() => KXRestful.GetAsync(url, forceJson: true));
    }

    [Fact]
    public async Task The_next_address_is_tried_when_one_fails()
    {
        KXDNSCache.RegisterDevOnly("rest.invalid", "127.0.0.9", "test");
        KXDNSCache.Register("rest.invalid", "127.0.0.1", "test");
        var tried = new List<string>();
        Task<string> Try(string one)
        {
            tried.Add(one);
            return one.Contains("127.0.0.9") ? Task.FromException<string>(new IOException()) : Task.FromResult("found");
        }
        Assert.Equal("found", await KXRestful.GetAsyncExWithIP("http://rest.invalid/a", Try, "x"));
        Assert.Equal(["http://127.0.0.9/a?_tolvar=x", "http://127.0.0.1/a?_tolvar=x"], tried);

        // The server hears whom they mean.
        Assert.Equal("[1,2]", await KXRestful.GetAsyncWithIP(url.Replace("127.0.0.1", "rest.invalid"), forceJson: true));
        Assert.StartsWith("rest.invalid:", host, StringComparison.Ordinal);

        // So does the server that they are sent on to.
        (status, location) = (302, url);
        Assert.Equal("[1,2]", await KXRestful.GetAsyncWithIP(url.Replace("127.0.0.1", "rest.invalid"), forceJson: true));
        Assert.StartsWith("127.0.0.1:", host, StringComparison.Ordinal);

        // An error is no answer: the next address is asked.
        (status, failsOnce) = (503, true);
        Assert.Equal("1 2", string.Join(' ', (await KXRestful.GetAsyncWithIP<int[]>(url.Replace("127.0.0.1", "rest.invalid")))!));
        Assert.StartsWith("rest.invalid:", host, StringComparison.Ordinal);

        // Clients that are given the name find the addresses, too.
        Assert.Equal("1 2", string.Join(' ', (await KXRestful.GetAsync<int[]>(url.Replace("127.0.0.1", "rest.invalid")))!));
    }

    [Fact]
    public async Task A_file_is_sent_from_its_folder_alone()
    {
        var folder = Directory.CreateTempSubdirectory("upload").FullName;
        File.WriteAllText(Path.Combine(folder, "run.txt"), "十步");
        answer = """{"Success":true,"Folder":"runs/1"}""";
        Assert.Equal("runs/1/run.txt", await HttpUtilsG.UploadFileAsync(url, folder, "run.txt"));
        Assert.Matches("name=\"?file\"?; filename=\"?run.txt\"?[^十]*十步", Assert.Single(requests));

        answer = """{"Success":false,"Msg":"满了"}""";
        Assert.Equal("上传失败[满了]", (await Assert.ThrowsAsync<Exception>(() => HttpUtilsG.UploadFileAsync(url, folder, "run.txt"))).Message);

        await Assert.ThrowsAsync<Exception>(() => HttpUtilsG.UploadFileAsync(url, Directory.CreateDirectory(folder + "/sub").FullName, "../run.txt"));
        Assert.Equal(2, requests.Count);
    }

    private async Task Serve()
    {
        while (true)
        {
            var context = await listener.GetContextAsync();
            var request = context.Request;
            host = request.UserHostName;
            using var body = new StreamReader(request.InputStream, Encoding.UTF8);
            requests.Add($"{request.HttpMethod} {request.RawUrl} {request.Headers["Accept"]} {await body.ReadToEndAsync()}");
            context.Response.StatusCode = status;
            if (location is not null)
                context.Response.RedirectLocation = location;
            if (location is not null || failsOnce)
                (status, location, failsOnce) = (200, null, false);
            context.Response.Close(Encoding.UTF8.GetBytes(answer), willBlock: false);
        }
    }
}
