/*
 * Serves prepared answers over HTTP on a free loopback port and records the requests it gets. The
 * constructor starts Serve without awaiting it, and Serve then handles one request at a time,
 * queuing a Call and looking up Answers by path. Dispose closes the listener, which makes the
 * pending wait throw and so ends the loop.
 */
using System.Collections.Concurrent;
using System.Net;
using System.Net.Sockets;
using System.Text;
using KXFrameWork.Basalt;

namespace Links.Tests;

/// <summary>The platform, as far as a test tells it what to answer.</summary>
internal sealed class PlatformStub : IDisposable
{
    private readonly HttpListener listener = new();
    private readonly ConcurrentQueue<Call> calls = [];

    public PlatformStub()
    {
        // Port 0 lets the system choose a free port. The probe must be disposed before the
        // HttpListener starts, as it would still hold that port.
        using (var probe = new TcpListener(IPAddress.Loopback, 0))
        {
            probe.Start();
            Host = $"127.0.0.1:{((IPEndPoint)probe.LocalEndpoint).Port}";
        }
        listener.Prefixes.Add($"http://{Host}/");
        listener.Start();
        _ = Serve();
    }

    public string Host { get; }
    public string Url => "http://" + Host;

    /// <summary>By the address.</summary>
    public Dictionary<string, object> Answers { get; } = [];

    public IReadOnlyCollection<Call> Calls => calls;
    public IEnumerable<string> Paths => calls.Select(call => call.Path);

    public void Dispose() => listener.Close();

    private async Task Serve()
    {
        try
        {
            while (true)
            {
                var context = await listener.GetContextAsync();
                using var body = new MemoryStream();
                await context.Request.InputStream.CopyToAsync(body);
                var path = context.Request.Url!.AbsolutePath;
                // Queued before the reply goes out, so a client that has its answer will find its
                // call in Calls.
                calls.Enqueue(new(context.Request.HttpMethod, path, context.Request.Headers["Authorization"], body.ToArray()));
                var answer = Answers.GetValueOrDefault(path);
                context.Response.StatusCode = answer is null ? 404 : 200;
                // A string is sent as it stands, which lets a test answer with broken JSON; other
                // objects are serialized first.
                context.Response.OutputStream.Write(Encoding.UTF8.GetBytes(answer as string ?? KXJsonFacade.ToJson(answer)));
                context.Response.Close();
            }
        }
        catch (Exception e) when (e is HttpListenerException or ObjectDisposedException) { }
    }

    internal sealed record Call(string Verb, string Path, string? Authorization, byte[] Body)
    {
        /// <summary>
        /// Latin-1 turns each byte into one character, so binary bodies can be searched too. Text
        /// beyond ASCII in UTF-8 won't read as itself.
        /// </summary>
        public string Text => Encoding.Latin1.GetString(Body);
    }
}
