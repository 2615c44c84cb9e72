using System.Collections.Concurrent;
using System.IO.Compression;
using System.Net;
using System.Net.Sockets;
using System.Text;

namespace Resources.Tests.Patches;

/// <summary>An update server on this machine, with all the manners that servers and networks have.</summary>
public sealed class UpdateHost : IDisposable
{
    private readonly TcpListener listener = new(IPAddress.Loopback, 0);
    private readonly ConcurrentDictionary<string, (byte[] Body, Queue<string> Manners)> files = new();
    private readonly CancellationTokenSource ended = new();
    private volatile int silentAfter;

    public UpdateHost()
    {
        listener.Start();
        _ = Accept();
    }

    public string Address => $"http://{listener.LocalEndpoint}";
    public ConcurrentQueue<string> Asked { get; } = new();

    /// <summary>It has stopped in the middle of an answer, after so many bytes; 0 while it hasn't.</summary>
    public int SilentAfter => silentAfter;

    /// <param name="manners">How each request is answered, one after the other: whole, pieces, cut, damaged, stalled, endless, bomb, 404, hangup. The last one stays.</param>
    public string Serve(string path, byte[] body, string manners = "whole")
    {
        files[path] = (body, new(manners.Split(' ')));
        return Address + path;
    }

    public string Serve(string path, string text, string manners = "whole") => Serve(path, Encoding.UTF8.GetBytes(text), manners);

    /// <summary>All files of a folder, below that address.</summary>
    public void ServeFolder(string folder)
    {
        foreach (var file in Directory.EnumerateFiles(folder, "*", SearchOption.AllDirectories))
            Serve("/" + Path.GetRelativePath(folder, file).Replace('\\', '/'), File.ReadAllBytes(file));
    }

    public void Dispose()
    {
        ended.Cancel();
        listener.Dispose();
    }

    private async Task Accept()
    {
        while (!ended.IsCancellationRequested)
        {
            var client = await listener.AcceptTcpClientAsync(ended.Token);
            _ = Task.Run(async () =>
            {
                try
                {
                    await Answer(client);
                }
                catch (IOException)
                {
                    // The other side has given up.
                }
            });
        }
    }

    private async Task Answer(TcpClient client)
    {
        using (client)
        {
            var stream = client.GetStream();
            using var request = new StreamReader(stream);
            var path = (await request.ReadLineAsync())!.Split(' ')[1];
            while (await request.ReadLineAsync() is { Length: > 0 })
            {
            }
            Asked.Enqueue(path);
            var (body, manner) = Next(path);
            var half = body.AsMemory(0, body.Length / 2);
            switch (manner)
            {
                case "hangup":
                    break;
                case "404":
                    await Write("HTTP/1.1 404 Not Found\r\nContent-Length: 0\r\nConnection: close\r\n\r\n");
                    break;
                case "pieces":
                    await Write("HTTP/1.1 200 OK\r\nTransfer-Encoding: chunked\r\nConnection: close\r\n\r\n");
                    foreach (var piece in body.Chunk(Math.Max(1, body.Length / 7)))
                        await Chunk(piece);
                    await Write("0\r\n\r\n");
                    break;
                case "cut":
                    await Head(body.Length);
                    await stream.WriteAsync(half);
                    break;
                case "damaged":
                    await Head(body.Length);
                    await stream.WriteAsync((byte[])[(byte)~body[0], .. body[1..]]);
                    break;
                case "stalled":
                    await Head(body.Length);
                    await stream.WriteAsync(half);
                    await stream.FlushAsync();
                    silentAfter = half.Length;
                    // Until the other side gives up.
                    _ = await stream.ReadAsync(new byte[1], ended.Token);
                    silentAfter = 0;
                    break;
                case "endless":
                    await Write("HTTP/1.1 200 OK\r\nTransfer-Encoding: chunked\r\nConnection: close\r\n\r\n");
                    while (!ended.IsCancellationRequested)
                        await Chunk(new byte[65536]);
                    break;
                case "bomb":
                    var packed = new MemoryStream();
                    using (var zip = new GZipStream(packed, CompressionLevel.Fastest, leaveOpen: true))
                        zip.Write(new byte[50 << 20]);
                    await Head((int)packed.Length, "Content-Encoding: gzip\r\n");
                    await stream.WriteAsync(packed.ToArray());
                    break;
                default:
                    await Head(body.Length);
                    await stream.WriteAsync(body);
                    break;
            }

            Task Head(int length, string more = "") => Write($"HTTP/1.1 200 OK\r\n{more}Content-Length: {length}\r\nConnection: close\r\n\r\n");
            async Task Write(string text) => await stream.WriteAsync(Encoding.ASCII.GetBytes(text));

            async Task Chunk(byte[] piece)
            {
                await Write($"{piece.Length:x}\r\n");
                await stream.WriteAsync(piece);
                await Write("\r\n");
                await stream.FlushAsync();
            }
        }
    }

    private (byte[] Body, string Manner) Next(string path)
    {
        if (!files.TryGetValue(path, out var file))
            return ([], "404");
        lock (file.Manners)
            return (file.Body, file.Manners.Count > 1 ? file.Manners.Dequeue() : file.Manners.Peek());
    }
}
