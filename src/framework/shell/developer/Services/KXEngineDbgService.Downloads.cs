using System.Collections.Concurrent;
using KXFrameWork.Rpc;
using MLib.Files;

namespace KXFrameWork.Common;

// Files that the device gets from somewhere by itself.
public static partial class KXEngineDbgService
{
    private static readonly HttpClient downloads = new(HttpHandlers.Create()) { Timeout = Timeout.InfiniteTimeSpan };

    /// <summary>Answers at once; the log says when all is done.</summary>
    /// <param name="tasks">Each a folder's flag, a path in it and an address.</param>
    /// <param name="concurrent">How many at a time.</param>
    [KXRPC]
    public static string _KX_Pellix_DownloadMultiAsync(List<Boxed<bool, string, string>> tasks, int concurrent)
    {
        var files = new ConcurrentStack<(string File, string Url)>(tasks.Select(static one => (PathOf(one.Value1, one.Value2!), one.Value3!)));
        if (concurrent > 0)
            DownloadAll(files, concurrent).CatchAndLog();
        return "success";
    }

    /// <returns>"success", or what went wrong. A download that takes longer goes on.</returns>
    [KXRPC]
    public static string _KX_Pellix_Download(bool persistent, string path, string url, int waitMS)
    {
        var download = Download(PathOf(persistent, path), url);
        return download.Wait(waitMS) ? download.Result ?? "success" : $"下载超时[{waitMS}]";
    }

    private static async Task DownloadAll(ConcurrentStack<(string File, string Url)> files, int concurrent)
    {
        var (errors, done) = (0, 0);
        await Task.WhenAll(Enumerable.Range(0, Math.Min(concurrent, Math.Max(files.Count, 1))).Select(async _ =>
        {
            while (files.TryPop(out var next))
            {
                if (await Download(next.File, next.Url).ConfigureAwait(false) is null)
                    Interlocked.Increment(ref done);
                else
                    Interlocked.Increment(ref errors);
            }
        })).ConfigureAwait(false);
        logger.Info("₪全部下载完成：[错误{0} /成功{1}]", errors, done);
    }

    /// <returns>Null, or what went wrong; the old file is still there then.</returns>
    private static async Task<string?> Download(string file, string url)
    {
        string? error;
        try
        {
            using var response = await downloads.GetAsync(url, HttpCompletionOption.ResponseHeadersRead).ConfigureAwait(false);
            error = response.IsSuccessStatusCode ? null : $"HTTP {(int)response.StatusCode} {response.ReasonPhrase}";
            if (error is null)
            {
                var body = await response.Content.ReadAsStreamAsync().ConfigureAwait(false);
                file.ReplaceBy(body.CopyTo);
            }
        }
        catch (Exception e)
        {
            error = e.Message;
        }
        if (error is null)
            logger.Info("下载成功: [{0}]>[{1}]", url, file);
        else
            logger.Error("下载失败:[{0}] [{1}]>[{2}]", error, url, file);
        return error;
    }
}
