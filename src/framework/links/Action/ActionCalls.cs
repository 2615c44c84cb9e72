using KXFrameWork.Scut;

namespace K7.ServerAPI;

/// <summary>A client of the action protocol, for those who only want to call.</summary>
public sealed class ActionCalls(IActionClient client) : IActionCalls, IDisposable
{
    public void CallEx<T, TR>(T input, Action<TR> callback, Action<int, string> errorCallback, string method, int timeout, bool showLoading) =>
        client.CallEx<T, TR>(input, answer => callback(answer!), (code, text) => errorCallback((int)code, text), method, timeout, showLoading);

    public void CallExInQueue<T, TR>(T input, Action<TR> callback, Action<int, string> errorCallback, string method, int timeout, bool showLoading) =>
        client.CallExInQueue<T, TR>(input, answer => callback(answer!), (code, text) => errorCallback((int)code, text), method, timeout, showLoading, null);

    public void Dispose() => client.Destroy(nameof(ActionCalls), noCallback: true);
}
