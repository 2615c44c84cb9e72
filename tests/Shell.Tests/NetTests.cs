/*
 * Tests web requests and mirrored downloads, whose answers must come back while the game is being
 * stepped. RestTests runs a small listener on the loopback address: Serve records each request in
 * asked and answers it, while the test steps frames until the callbacks have filled its list.
 * DownloadTests needs no listener, because it replaces the shared EngineHttp.Client by one that
 * answers from a script. Both give up after a fixed number of rounds, so that a lost answer fails
 * the test and doesn't hang it.
 */
using System.Net;
using KXFrameWork.Net;

namespace Shell.Tests;

/// <summary>Posts to a server of this process, and what comes back on the main thread.</summary>
public sealed class RestTests : IDisposable
{
    private readonly TestGame game = new();
    private readonly HttpListener server = new();
    private readonly string root;
    /// <summary>
    /// Serve sets this before it sends the response, so once the callback of a request has run, it
    /// holds that request as method, path and body.
    /// </summary>
    private string? asked;

    public RestTests()
    {
        // The binding belongs to the process and outlives a test, so it is made only when there is
        // none yet.
        if (Solo<INJson>.NotExists)
            Solo<INJson, NJsonImpl>.Bind();
        // Port 0 lets the system choose a free port, which the prefix of the listener has to name
        // as a number. The probe is released at the end of the block, before the server takes that
        // port.
        using (var free = new System.Net.Sockets.TcpListener(IPAddress.Loopback, 0))
        {
            free.Start();
            root = $"http://127.0.0.1:{((IPEndPoint)free.LocalEndpoint).Port}";
        }
        server.Prefixes.Add(root + "/");
        server.Start();
        Serve().CatchAndLog();
    }

    public void Dispose()
    {
        // Closing the server ends the pending GetContextAsync in Serve with an exception, and with
        // it the loop.
        server.Close();
        game.Dispose();
    }

    [Fact]
    public void Answers_and_failures_come_back_to_the_main_thread()
    {
        var told = new List<string>();
        var rest = KXRestfulByRestClient.Instance;
        void Fail(Exception e) => Tell("failed");
        // A callback on another thread adds " elsewhere" to its text, so the final comparison of
        // told also checks the thread.
        void Tell(string what) => told.Add(PlatformAware.IsInMainThread ? what : what + " elsewhere");

        rest.Post<Place, Place>(root, "/GeoIP", new() { Name = "青岚谷" }, place => Tell(place.Name), Fail);
        Until(1);
        Assert.Equal("POST /GeoIP {\"Name\":\"青岚谷\"}", asked);

        rest.PostWithFiles<Place, Place>(root, "/Upload", [new("plain0", "a.txt", "剑"u8.ToArray())], place => Tell(place.Name), Fail);
        Until(2);
        Assert.Contains("name=plain0; filename=a.txt", asked);

        // Serve answers this path with 404, so the failure callback has to run and not the one
        // that would tell "?".
        rest.Post(root, "/missing", new Place(), () => Tell("?"), Fail);
        Until(3);
        // The server sends the body back as it came, so the name in the question returns as the
        // name in the answer.
        new Uri(root + "/GeoIP").Post(new Question { Name = "谁" }).Then(answer => Tell(answer!.Name)).Catch(Fail);
        Until(4);
        Assert.Equal(["青岚谷", "上传", "failed", "谁"], told);
        Assert.Throws<NotSupportedException>(() => rest.PostSyncMS(root, new Place(), () => { }, Fail));

        void Until(int count)
        {
            // The count is that of the whole test so far, not of the last request. Each round
            // steps a frame, in which callbacks can run, and then sleeps to give the server's
            // threads time.
            for (var i = 0; i < 10_000 && told.Count < count; i++)
            {
                game.Step();
                Thread.Sleep(1);
            }
            Assert.Equal(count, told.Count);
        }
    }

    private async Task Serve()
    {
        while (server.IsListening)
        {
            // ConfigureAwait(false) keeps the loop from waiting for a captured context, so the
            // server can answer while the test thread is busy stepping.
            var call = await server.GetContextAsync().ConfigureAwait(false);
            var body = await new StreamReader(call.Request.InputStream).ReadToEndAsync().ConfigureAwait(false);
            var path = call.Request.Url!.AbsolutePath;
            asked = $"{call.Request.HttpMethod} {path} {body}";
            call.Response.StatusCode = path == "/missing" ? 404 : 200;
            call.Response.Close(System.Text.Encoding.UTF8.GetBytes(path == "/Upload" ? "{\"Name\":\"上传\"}" : body), false);
        }
    }

    private sealed class Place
    {
        public string Name = "";
    }

    private sealed class Question : IReturn<Place>
    {
        public string Name = "";
    }
}

public sealed class DownloadTests : IDisposable
{
    private readonly TestGame game = new();
    /// <summary>
    /// The client is shared by the process, so Dispose puts this one back for the tests that
    /// follow.
    /// </summary>
    private readonly HttpClient before = EngineHttp.Client;

    public void Dispose()
    {
        EngineHttp.Client = before;
        game.Dispose();
    }

    /// <summary>Mirrors a, b and c with what each of them does; who is asked; how it ends.</summary>
    [Theory]
    [InlineData("404 text text", "ab", "took text of b")]
    [InlineData("down text text", "a", "a: no net")]
    [InlineData("500 500 empty", "abc", "c: not there")]
    [InlineData("refused 404 404", "abc", "c: not there")]
    [InlineData("404 404 refused", "abc", "b: not there")]
    [InlineData("", "", ": not there")]
    public void Mirrors_are_asked_until_one_has_it(string answers, string asked, string end)
    {
        // Without empty entries, "" gives no mirrors at all, which is the last case: nobody is
        // asked and the tag in the message is empty.
        var what = answers.Split(' ', StringSplitOptions.RemoveEmptyEntries);
        var net = new FakeNet(what);
        EngineHttp.Client = new(net);
        string? told = null;
        DownloadHandler? kept = null;
        var sources = what.Select((_, i) => (Tag: "abc"[i].ToString(), Url: $"http://mirror/{"abc"[i]}"));
        // With "404 text text", a fails, b is taken and c isn't asked. With "down text text" the
        // missing connection ends the search at a. With "404 404 refused" the message names b, the
        // last mirror that failed by itself, because c did answer and was turned down here.
        KXActionMB.Instance.StartRoutine(DownloaderMirrored.GetText(
            sources,
            (tag, _, _, body) =>
            {
                kept = body;
                // Returning false turns the body down, and the search goes on with the next
                // mirror.
                if (body.Text == "refused")
                    return false;
                told = $"took {body.Text} of {tag}";
                return true;
            },
            (tag, _, isNetError, _) => told = $"{tag}: {(isNetError ? "no net" : "not there")}"));
        for (var i = 0; i < 5000 && told is null; i++)
        {
            game.Step();
            Thread.Sleep(1);
        }
        Assert.Equal(end, told);
        Assert.Equal(asked, net.Asked);
        // A body is valid only during the callback. Kept is null where no mirror got that far, as
        // with "500 500 empty".
        if (kept is not null)
            Assert.Throws<ObjectDisposedException>(() => kept.Data);
    }

    private sealed class FakeNet(string[] answers) : HttpMessageHandler
    {
        public string Asked { get; private set; } = "";

        protected override Task<HttpResponseMessage> SendAsync(HttpRequestMessage request, CancellationToken cancellationToken)
        {
            // The path is "/a", "/b" or "/c", so its second character is the tag, and its distance
            // from 'a' is the place in answers.
            var mirror = request.RequestUri!.AbsolutePath[1];
            Asked += mirror;
            // An exception is what counts as no net, while a bad status is an answer that says the
            // text isn't there. Words without a case of their own, such as "refused", become the
            // body.
            return answers[mirror - 'a'] switch
            {
                "down" => throw new HttpRequestException("no such host"),
                "empty" => Answer(HttpStatusCode.OK, ""),
                "404" => Answer(HttpStatusCode.NotFound, "gone"),
                "500" => Answer(HttpStatusCode.InternalServerError, "broken"),
                var text => Answer(HttpStatusCode.OK, text),
            };
        }

        private static Task<HttpResponseMessage> Answer(HttpStatusCode status, string text) =>
            Task.FromResult(new HttpResponseMessage(status) { Content = new StringContent(text) });
    }
}
