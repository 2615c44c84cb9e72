using System.Net;
using System.Net.Http;
using System.Security.Cryptography;
using System.Text;

namespace Corvane.ResourceManager;

/// <summary>One GET request, whose answer goes into a file or a text while frames ask how far it is.</summary>
public sealed class WebDownload : IDisposable
{
    /// <summary>More than this isn't taken where nobody said how much there will be.</summary>
    public const long MostBytes = 1L << 30;

    private const long MostTextBytes = 16 << 20;

    private static readonly HttpClient client = new(Handler()) { Timeout = Timeout.InfiniteTimeSpan };

    private readonly CancellationTokenSource cancel = new();
    private readonly Task work;
    private readonly long most;
    private readonly TimeSpan patience;
    private long received, total;
    private volatile bool aborted;

    private WebDownload(string url, Func<Stream> open, long most, TimeSpan? patience)
    {
        (Url, this.most, this.patience) = (url, most, patience ?? TimeSpan.FromSeconds(20));
        work = Task.Run(() => Run(open));
    }

    public string Url { get; }
    public bool IsDone => work.IsCompleted;
    public long Received => Interlocked.Read(ref received);

    /// <summary>0 to 1.</summary>
    public float Progress => IsDone ? 1 : Interlocked.Read(ref total) is > 0 and var all ? Math.Min(1, (float)Received / all) : 0;

    /// <summary>What went wrong, once it is done; null for a whole answer.</summary>
    public string? Error { get; private set; }

    /// <summary>Of all that arrived, 32 digits in upper case.</summary>
    public string Md5 { get; private set; } = "";

    /// <param name="url">The address.</param>
    /// <param name="file">Written from its beginning; its folder is made.</param>
    /// <param name="most">An answer with more bytes is an error.</param>
    /// <param name="patience">How long nothing may arrive.</param>
    public static WebDownload ToFile(string url, string file, long most = MostBytes, TimeSpan? patience = null) => new(
        url,
        () =>
        {
            Directory.CreateDirectory(Path.GetDirectoryName(Path.GetFullPath(file))!);
            return File.Create(file);
        },
        most, patience);

    /// <exception cref="HttpRequestException">There is no whole answer.</exception>
    public static async Task<string> Text(string url, TimeSpan? patience = null)
    {
        var text = new MemoryStream();
        using var download = new WebDownload(url, () => text, MostTextBytes, patience);
        await download.Done().ConfigureAwait(true);
        return download.Error is { } error ? throw new HttpRequestException($"{url}: {error}") : Encoding.UTF8.GetString(text.ToArray());
    }

    /// <summary>Never fails: see <see cref="Error"/>.</summary>
    public Task Done() => work;

    public void Abort()
    {
        aborted = true;
        cancel.Cancel();
    }

    /// <summary>Ends it if need be, and returns when its file is closed.</summary>
    public void Dispose()
    {
        if (!IsDone)
        {
            Abort();
            work.Wait();
        }
        cancel.Dispose();
    }

    /// <summary>Without what the framework adds: it may not be there yet.</summary>
    private static SocketsHttpHandler Handler()
    {
        var handler = new SocketsHttpHandler { AutomaticDecompression = DecompressionMethods.All };
        TrustedCertificates.Apply(handler);
        return handler;
    }

    private async Task Run(Func<Stream> open)
    {
        try
        {
            await Receive(open).ConfigureAwait(false);
        }
        catch (OperationCanceledException)
        {
            Error = aborted ? "下载已取消" : "连接超时";
        }
        catch (Exception e)
        {
            Error = e.Message;
        }
    }

    private async Task Receive(Func<Stream> open)
    {
        cancel.CancelAfter(patience);
        using var response = await client.GetAsync(Url, HttpCompletionOption.ResponseHeadersRead, cancel.Token).ConfigureAwait(false);
        if (!response.IsSuccessStatusCode)
        {
            Error = $"HTTP {(int)response.StatusCode} {response.ReasonPhrase}";
            return;
        }
        Interlocked.Exchange(ref total, response.Content.Headers.ContentLength ?? 0);
        using var sum = IncrementalHash.CreateHash(HashAlgorithmName.MD5);
        var body = await response.Content.ReadAsStreamAsync(cancel.Token).ConfigureAwait(false);
        var target = open();
        await using var closeTarget = target.ConfigureAwait(false);
        var buffer = new byte[81920];
        while (await body.ReadAsync(buffer, cancel.Token).ConfigureAwait(false) is > 0 and var read)
        {
            if (Received + read > most)
            {
                Error = $"数据超过[{most}]字节";
                return;
            }
            cancel.CancelAfter(patience);
            sum.AppendData(buffer, 0, read);
            await target.WriteAsync(buffer.AsMemory(0, read), cancel.Token).ConfigureAwait(false);
            Interlocked.Add(ref received, read);
        }
        // It may be trusted after a power failure, too.
        if (target is FileStream file)
            file.Flush(flushToDisk: true);
        Md5 = Convert.ToHexString(sum.GetHashAndReset());
    }
}
