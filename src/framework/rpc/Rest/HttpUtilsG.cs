using KXFrameWork.Net;
using MLib.Files;

namespace MLib;

/// <summary>Sends files to a file service.</summary>
public static class HttpUtilsG
{
    /// <summary>The service's answer, whatever its status.</summary>
    /// <param name="file">Has to be below the folder.</param>
    /// <param name="field">The name of the form's field.</param>
    public static async Task<string> UploadFileAsyncRaw(string url, string folder, string file, string field)
    {
        var full = folder.Sub(file);
        Mini.ThrowIfFalse(full.IsSubOf(folder), "[" + folder + "]下没有[" + file + "]");
        using var form = new MultipartFormDataContent { { new StreamContent(File.OpenRead(full)), field, file } };
        using var request = new HttpRequestMessage(HttpMethod.Post, url) { Content = form };
        request.Headers.Accept.ParseAdd("application/json");
        using var response = await KXRestful.Http.SendAsync(request).ConfigureAwait(false);
        return await response.Content.ReadAsStringAsync().ConfigureAwait(false);
    }

    /// <inheritdoc cref="UploadFileAsyncRaw"/>
    public static async Task<T?> UploadFileAsync<T>(string url, string folder, string file, string field) =>
        KXJsonFacade.FromJson<T>(await UploadFileAsyncRaw(url, folder, file, field).ConfigureAwait(false));

    /// <summary>Where the service has stored the file.</summary>
    public static async Task<string> UploadFileAsync(string url, string folder, string file)
    {
        var reply = await UploadFileAsync<UploadFilesResult>(url, folder, file, "file").ConfigureAwait(false);
        return reply is { Success: true } ? reply.Folder.EasySub(file) : throw new Exception("上传失败[" + reply?.Msg + "]");
    }
}
