using System.Net;
using System.Security.Cryptography;
using System.Text;
using MLib.Files;

namespace Corvane.ResourceManager;

/// <summary>One GET request, whose answer goes into a file or a text while frames ask how far it is.</summary>
public sealed class WebDownload : IDisposable
{
    /// <summary>More than this isn't taken where nobody said how much there will be.</summary>
    public const long MostBytes = 1L << 30;

    /// <summary>The error that no retry mends before the player has made room.</summary>
    public const string DiskFull = "存储空间不足";

    private const long MostTextBytes = 16 << 20;

    private static readonly HttpClient client = new(Handler()) { Timeout = Timeout.InfiniteTimeSpan };

    private readonly CancellationTokenSource cancel = new();
    private readonly Task work;
    private readonly string? file;
    private readonly long most;
    private readonly TimeSpan patience;
    private long received, total;
    private volatile bool aborted;

    private WebDownload(string url, string? file, MemoryStream? text, long most, TimeSpan? patience)
    {
        (Url, this.file, this.most, this.patience) = (url, file, most, patience ?? TimeSpan.FromSeconds(20));
        work = Task.Run(() => Run(text));
    }

    public string Url { get; }
    public bool IsDone => work.IsCompleted;
    public long Received => Interlocked.Read(ref received);

    /// <summary>0 to 1.</summary>
    public float Progress => IsDone ? 1 : Interlocked.Read(ref total) is > 0 and var all ? Math.Min(1, (float)Received / all) : 0;

    /// <summary>What went wrong, once it is done; null for a whole answer.</summary>
    public string? Error { get; private set; }

    /// <summary>The sum of all that arrived, 32 digits in upper case.</summary>
    public string Md5 { get; private set; } = "";

    /// <summary>Until all of it is here. A second copy of the game that gets the same file has its own.</summary>
    private string Part => $"{file}.{Environment.ProcessId}";

    /// <param name="url">The address.</param>
    /// <param name="file">There once everything has arrived, in place of an older one. Its folder is made.</param>
    /// <param name="most">An answer with more bytes is an error.</param>
    /// <param name="patience">How long nothing may arrive.</param>
    public static WebDownload ToFile(string url, string file, long most = MostBytes, TimeSpan? patience = null) =>
        new(url, file, null, most, patience);

    /// <exception cref="HttpRequestException">There is no whole answer.</exception>
    public static async Task<string> Text(string url, TimeSpan? patience = null)
    {
        var text = new MemoryStream();
        using var download = new WebDownload(url, null, text, MostTextBytes, patience);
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
        HttpHandlers.Prepare(handler);
        return handler;
    }

    private async Task Run(MemoryStream? text)
    {
        try
        {
            await Receive(text).ConfigureAwait(false);
            if (file is not null && Error is null)
                File.Move(Part, file, overwrite: true);
        }
        catch (OperationCanceledException)
        {
            Error = aborted ? "下载已取消" : "连接超时";
        }
        // As Unix and Windows say it.
        catch (IOException e) when (e.HResult is 28 or unchecked((int)0x80070070))
        {
            Error = DiskFull;
        }
        catch (Exception e)
        {
            Error = e.Message;
        }
        if (file is not null && Error is not null)
            Part.SafeDeleteFile();
    }

    private Stream Create()
    {
        Directory.CreateDirectory(Path.GetDirectoryName(Path.GetFullPath(Part))!);
        return File.Create(Part);
    }

    private async Task Receive(MemoryStream? text)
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
        var target = text ?? Create();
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
