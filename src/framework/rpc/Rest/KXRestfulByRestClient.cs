using KXFrameWork.Net;

namespace KXFrameWork.Common;

/// <summary>
/// Answers where the caller was, see <see cref="RequestHelperExtensions"/>. What a success callback throws goes to the other
/// one. The address is put together as it stands, without a slash between its parts.
/// </summary>
public sealed class KXRestfulByRestClient : SingletonI<KXRestfulByRestClient, IKXRestful>, IKXRestful
{
    public void PostSyncMS<TRequest>(string urlRoot, TRequest request, Action callback, Action<Exception> errorCallback) =>
        throw new NotSupportedException();

    public void PostWithFilesSyncMS<TRequest, TResponse>(
        string urlRoot, UploadFileCmd[] cmds, Action<TResponse> callback, Action<Exception> errorCallback) =>
        throw new NotSupportedException();

    public void Post<TRequest>(string urlRoot, string urlBranch, TRequest request, Action callback, Action<Exception> errorCallback) =>
        Deliver(KXRestful.PostAsync(urlRoot + urlBranch, request, forceJson: false), _ => callback(), errorCallback);

    public void Post<TRequest, TResponse>(
        string urlRoot, string urlBranch, TRequest request, Action<TResponse> callback, Action<Exception> errorCallback) =>
        Deliver(KXRestful.PostAsync<TRequest, TResponse>(urlRoot + urlBranch, request), answer => callback(answer!), errorCallback);

    public void PostWithFiles<TRequest, TResponse>(
        string urlRoot, string urlBranch, UploadFileCmd[] cmds, Action<TResponse> callback, Action<Exception> errorCallback)
    {
        var form = new MultipartFormDataContent();
        foreach (var file in cmds)
            form.Add(new ByteArrayContent(file.Data!), file.Field!, file.File!);
        Deliver(KXRestful.PostForm<TResponse>(urlRoot + urlBranch, form), answer => callback(answer!), errorCallback);
    }

    private static void Deliver<T>(Task<T> answer, Action<T> callback, Action<Exception> errorCallback)
    {
        Wait().CatchAndLog();

        async Task Wait()
        {
            try
            {
                callback(await answer);
            }
            catch (Exception e)
            {
                errorCallback(e);
            }
        }
    }
}
