namespace KXFrameWork.Common;

/// <summary>Calls to a server, one answer for each.</summary>
public interface IServerAgent
{
    /// <param name="input">The message.</param>
    /// <param name="callback">Gets the answer.</param>
    /// <param name="errorCallback">Gets a code and a text when there is none.</param>
    /// <param name="method">The operation's name.</param>
    void CallEx<TIn, TOut>(TIn input, Action<TOut?> callback, Action<int, string> errorCallback, string method);

    /// <summary>The same, after all calls before it have been answered.</summary>
    void CallExInQueue<TIn, TOut>(TIn input, Action<TOut?> callback, Action<int, string> errorCallback, string method);

    void SetUrl(string url);
}
