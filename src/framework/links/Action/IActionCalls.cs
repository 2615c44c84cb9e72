namespace K7.ServerAPI;

/// <summary>The calls of a link that speaks the action protocol.</summary>
public interface IActionCalls
{
    /// <param name="timeout">In milliseconds; -1 leaves it to the link.</param>
    void CallEx<T, TR>(T input, Action<TR> callback, Action<int, string> errorCallback, string method, int timeout, bool showLoading);

    /// <inheritdoc cref="CallEx"/>
    void CallExInQueue<T, TR>(T input, Action<TR> callback, Action<int, string> errorCallback, string method, int timeout, bool showLoading);
}
