namespace KXFrameWork.Scut;

/// <summary>
/// A client for any thread. Each request is a task, which always ends: with the result, or with an <see cref="ActionAsyncException"/>.
/// </summary>
public interface IActionClientAsync : IActionClient
{
    Task<Dictionary<object, object?>> SendInActionQueueAsync(int actionId, ActionParam? actionParam, int timeout, bool bShowLoading);
    Task<Dictionary<object, object?>> SendExAsync(int actionId, ActionParam? actionParam, int timeout, bool bShowLoading);
    Task<TR?> CallExAsync<T, TR>(T? input, string? method, int timeout, bool bShowLoading);
    Task<TR?> CallExInQueueAsync<T, TR>(T? input, string? method, int timeout, bool bShowLoading);

    /// <summary>Ends when nothing of the client runs any more.</summary>
    Task DestroyAsync(bool noCallback);
}
