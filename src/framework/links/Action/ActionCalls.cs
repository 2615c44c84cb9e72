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

/// <summary>The calls of a link that speaks the action protocol.</summary>
public interface IActionCalls
{
    /// <param name="timeout">In milliseconds; -1 leaves it to the link.</param>
    void CallEx<T, TR>(T input, Action<TR> callback, Action<int, string> errorCallback, string method, int timeout, bool showLoading);

    /// <inheritdoc cref="CallEx"/>
    void CallExInQueue<T, TR>(T input, Action<TR> callback, Action<int, string> errorCallback, string method, int timeout, bool showLoading);
}

/// <summary>Requests to a server, each with a name, an input and a typed reply.</summary>
public interface IServerAgent : ISolo
{
    /// <param name="errorCallback">Gets a code and a text. Without it nobody hears of a failure.</param>
    void CallEx<T, TR>(T input, Action<TR> callback, Action<int, string>? errorCallback, string method);

    /// <summary>Requests of this kind go one after the other.</summary>
    /// <inheritdoc cref="CallEx"/>
    void CallExInQueue<T, TR>(T input, Action<TR> callback, Action<int, string>? errorCallback, string method);
}
