/*
 * Checks in which order DownloaderMirrored.GetText asks its mirrors and when it gives up. Each
 * case puts a client over FakeNet into EngineHttp, which answers from a list and notes who was
 * asked, and then steps the game until a callback has told the end. The client is static, so
 * Dispose puts the earlier one back.
 */
using System.Net;

namespace QinglanValley.Tests;

public sealed class DownloadTests : IDisposable
{
    private readonly TestGame game = new();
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
        var what = answers.Split(' ', StringSplitOptions.RemoveEmptyEntries);
        var net = new FakeNet(what);
        EngineHttp.Client = new(net);
        string? told = null;
        DownloadHandler? kept = null;
        var sources = what.Select((_, i) => (Tag: "abc"[i].ToString(), Url: $"http://mirror/{"abc"[i]}"));
        KXActionMB.Instance.StartRoutine(DownloaderMirrored.GetText(
            sources,
            (tag, _, _, body) =>
            {
                kept = body;
                // Returning false refuses the text, and the next mirror is asked.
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
        // A network error ends the search at a, while 404, 500 and an empty text move on. In "404
        // 404 refused" the failure told is that of b, the last mirror that failed by itself.
        Assert.Equal(end, told);
        Assert.Equal(asked, net.Asked);
        // The body is only good during the callback; whoever needs its text later has to copy it
        // there.
        if (kept is not null)
            Assert.Throws<ObjectDisposedException>(() => kept.Data);
    }

    private sealed class FakeNet(string[] answers) : HttpMessageHandler
    {
        public string Asked { get; private set; } = "";

        protected override Task<HttpResponseMessage> SendAsync(HttpRequestMessage request, CancellationToken cancellationToken)
        {
            // The path is "/b" for the second mirror, so index 1 is its letter and 'b' - 'a' = 1
            // picks its answer.
            var mirror = request.RequestUri!.AbsolutePath[1];
            Asked += mirror;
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
