namespace K7.ServerAPI;

/// <summary>Requests over the action protocol, for code that knows <see cref="IServerAgent"/> only. The game itself calls its game host.</summary>
public sealed class ScutServerAgent : SingletonI<ScutServerAgent, IServerAgent>, IServerAgent
{
    private IActionCalls? link;

    /// <summary>Opens a link to an address. Whoever brings the protocol sets it.</summary>
    public static Func<string, IActionCalls>? Connect { get; set; }

    public static string DefaultUrl { get; set; } = "127.0.0.1:10080";

    /// <summary>Another server from now on.</summary>
    public void SetUrl(string url)
    {
        (link as IDisposable)?.Dispose();
        link = (Connect ?? throw new InvalidOperationException("Nothing here speaks the action protocol"))(url);
    }

    public void CallEx<T, TR>(T input, Action<TR> callback, Action<int, string>? errorCallback, string method) =>
        Link.CallEx(input, callback, Report(errorCallback), method, -1, showLoading: true);

    public void CallExInQueue<T, TR>(T input, Action<TR> callback, Action<int, string>? errorCallback, string method) =>
        Link.CallExInQueue(input, callback, Report(errorCallback), method, -1, showLoading: true);

    private IActionCalls Link
    {
        get
        {
            if (link is null)
                SetUrl(DefaultUrl);
            return link!;
        }
    }

    private static Action<int, string> Report(Action<int, string>? errorCallback) => errorCallback ?? ((_, _) => { });
}
