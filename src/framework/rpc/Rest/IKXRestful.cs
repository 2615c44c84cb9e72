using KXFrameWork.Net;

namespace KXFrameWork.Interface.IOC;

/// <summary>Posts to web services. Each call ends in one of its callbacks.</summary>
public interface IKXRestful
{
    void PostSyncMS<TRequest>(string urlRoot, TRequest request, Action callback, Action<Exception> errorCallback);

    void PostWithFilesSyncMS<TRequest, TResponse>(
        string urlRoot, UploadFileCmd[] cmds, Action<TResponse> callback, Action<Exception> errorCallback);

    void Post<TRequest>(string urlRoot, string urlBranch, TRequest request, Action callback, Action<Exception> errorCallback);

    void Post<TRequest, TResponse>(
        string urlRoot, string urlBranch, TRequest request, Action<TResponse> callback, Action<Exception> errorCallback);

    void PostWithFiles<TRequest, TResponse>(
        string urlRoot, string urlBranch, UploadFileCmd[] cmds, Action<TResponse> callback, Action<Exception> errorCallback);
}
