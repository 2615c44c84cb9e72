using KXFrameWork.Net;

namespace KXFrameWork.Common;

public static class IKXRestfulExtension
{
    // The forms that wait have no branch.

    public static void PostSmart<TRequest>(
        this IKXRestful restful, bool sync, string urlRoot, string urlBranch, TRequest request, Action callback,
        Action<Exception> errorCallback)
    {
        if (sync)
            restful.PostSyncMS(urlRoot, request, callback, errorCallback);
        else
            restful.Post(urlRoot, urlBranch, request, callback, errorCallback);
    }

    public static void PostWithFilesSmart<TRequest, TResponse>(
        this IKXRestful restful, bool sync, string urlRoot, string urlBranch, UploadFileCmd[] cmds, Action<TResponse> callback,
        Action<Exception> errorCallback)
    {
        if (sync)
            restful.PostWithFilesSyncMS<TRequest, TResponse>(urlRoot, cmds, callback, errorCallback);
        else
            restful.PostWithFiles<TRequest, TResponse>(urlRoot, urlBranch, cmds, callback, errorCallback);
    }

    public static Task<TResponse> PostWithFileAsync<TRequest, TResponse>(
        this IKXRestful restful, string urlRoot, string urlBranch, UploadFileCmd[] cmds)
    {
        var answer = new TaskCompletionSource<TResponse>(TaskCreationOptions.RunContinuationsAsynchronously);
        restful.PostWithFiles<TRequest, TResponse>(urlRoot, urlBranch, cmds, answer.SetResult, answer.SetException);
        return answer.Task;
    }
}
