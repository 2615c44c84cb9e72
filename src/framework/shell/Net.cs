using System.Collections;
using System.Diagnostics;
using System.Text;

namespace KXFrameWork.Common;

/// <summary>Gets a document from the first mirror that has it.</summary>
public static class DownloaderMirrored
{
    /// <summary>Takes an answer or, with false, asks the next mirror. Gets the mirror's tag and address, and the seconds it took.</summary>
    public delegate bool BodyCallback<T>(T tag, string url, float seconds, DownloadHandler handler);

    /// <summary>Once, when nobody had it. Without a net the first mirror ends the search.</summary>
    public delegate void ErrorCallback<T>(T? tag, string? url, bool isNetError, string error);

    /// <summary>A routine that asks the mirrors in their order.</summary>
    public static IEnumerator GetText<T>(IEnumerable<(T Tag, string Url)> sources, BodyCallback<T> onBody, ErrorCallback<T> onError)
    {
        (T? Tag, string? Url, string Error) last = (default, null, "NA");
        foreach (var (tag, url) in sources)
        {
            var start = Stopwatch.GetTimestamp();
            var request = EngineHttp.Get(url);
            yield return request;
            var answer = request.Result;
            if (answer.Data is null)
            {
                onError(tag, url, true, answer.Error!);
                yield break;
            }
            if (answer.Error is not null || answer.Data.Length == 0)
            {
                last = (tag, url, answer.Error ?? "");
                continue;
            }
            using var handler = new DownloadHandler(answer.Data);
            if (onBody(tag, url, (float)Stopwatch.GetElapsedTime(start).TotalSeconds, handler))
                yield break;
        }
        onError(last.Tag, last.Url, false, last.Error);
    }

    /// <summary>From one address; a failure is a warning in the log.</summary>
    public static void Download<T>(T state, string url, IKXLogger logger, Action<T, string, float, DownloadHandler> callback) =>
        Start(state, url, callback, (isNetError, error) =>
            logger.Warn(isNetError ? "网络错误：无法下载 [{0}] {1}" : "服务端找不到文件 [{0}] {1}", url, error));

    /// <param name="url">The address.</param>
    /// <param name="callback">Gets the answer.</param>
    /// <param name="error">Gets whether the net failed, and how.</param>
    public static void Download(string url, Action<DownloadHandler> callback, Action<bool, string> error) =>
        Start(1, url, (_, _, _, handler) => callback(handler), error);

    private static void Start<T>(T state, string url, Action<T, string, float, DownloadHandler> callback, Action<bool, string> error) =>
        KXActionMB.Instance.StartRoutine(GetText(
            [(state, url)],
            (tag, address, seconds, handler) =>
            {
                callback(tag, address, seconds, handler);
                return true;
            },
            (_, _, isNetError, message) => error(isNetError, message)));
}

/// <summary>The body of an answer, for as long as the callback runs that gets it.</summary>
public sealed class DownloadHandler(byte[] data) : IDisposable
{
    private byte[]? data = data;

    public byte[] Data => data ?? throw new ObjectDisposedException(nameof(DownloadHandler));
    public string Text => Encoding.UTF8.GetString(Data);

    public void Dispose() => data = null;
}

/// <summary>Plain GET requests of routines.</summary>
internal static class EngineHttp
{
    /// <summary>Tests put a net of their own here.</summary>
    public static HttpClient Client { get; set; } = new(HttpHandlers.Create());

    /// <param name="Data">Null when nobody could be reached.</param>
    /// <param name="Error">Null for a good answer.</param>
    public readonly record struct Answer(byte[]? Data, string? Error);

    public static async Task<Answer> Get(string url)
    {
        try
        {
            using var response = await Client.GetAsync(url).ConfigureAwait(false);
            var data = await response.Content.ReadAsByteArrayAsync().ConfigureAwait(false);
            return new(data, response.IsSuccessStatusCode ? null : $"HTTP {(int)response.StatusCode} {response.ReasonPhrase}");
        }
        catch (Exception e)
        {
            return new(null, e.Message);
        }
    }
}

public sealed class KXNetStatusChecker : SingletonI<KXNetStatusChecker, INetStatusChecker>, INetStatusChecker
{
    public void Do(string reason, IKXLogger logger, string url)
    {
        KXActionMB.Instance.StartRoutine(Probe());

        IEnumerator Probe()
        {
            var request = EngineHttp.Get(url);
            yield return request;
            if (request.Result.Data is null)
                logger.Warn("检测网络断开✗ {0} {1} ~[{2}]", url, request.Result.Error, reason);
            else
                logger.Info("检测网络正常✓ {0} ~[{1}]", url, reason);
        }
    }
}

public sealed class EscapeURLEngine : SingletonI<EscapeURLEngine, IEscapeURL>, IEscapeURL
{
    public string Escape(string text) => Uri.EscapeDataString(text);
}
