using System.Reflection;

namespace KXFrameWork.Scut;

/// <summary>
/// Talks to one action server. Requests leave at once, or one after the other through a queue. All callbacks run on the thread that
/// updates the program, which alone may use a client.
/// </summary>
public interface IActionClient
{
    /// <summary>"host:port".</summary>
    string URL { get; }

    void SimuReceiveError();

    /// <summary>The number of this client and of its connection, for log lines.</summary>
    int SeqId { get; }

    /// <summary>-1 without a connection.</summary>
    int SockSeqId { get; }

    IActionClientContext Context { get; }
    IScutSocketOptionsDevOnly SocketOptions { get; }
    bool EnableDefaultErrorHandler { get; set; }

    /// <summary>A queued action failed, and nobody took care of it.</summary>
    bool ActionQueuePaused { get; }

    void Destroy(string reason, bool noCallback);
    void ResetSocket();
    void KeepAlive(bool keep);
    void ClearActionQueue(string reason, bool noCallback);

    /// <summary>Sends the failed action again, and goes on.</summary>
    void ResumeActionQueue();

    void SendInActionQueue(int actionId, Action<Dictionary<object, object?>>? callback, ActionParam? actionParam, bool bShowLoading);

    /// <param name="timeout">In milliseconds; -1 leaves it to the action, and then to the program.</param>
    void SendInActionQueueEx(
        int actionId, Action<Dictionary<object, object?>>? callback, Action<ErrorCode, string>? errorCallback, ActionParam? actionParam, int timeout, bool showLoading);

    void Send(int actionId, Action<Dictionary<object, object?>>? callback, ActionParam? actionParam, bool bShowLoading);

    /// <inheritdoc cref="SendInActionQueueEx"/>
    void SendEx(
        int actionId, Action<Dictionary<object, object?>>? callback, Action<ErrorCode, string>? errorCallback, ActionParam? actionParam, int timeout, bool bShowLoading);

    /// <summary>Calls a method of the server.</summary>
    /// <inheritdoc cref="SendInActionQueueEx"/>
    void CallEx<T, TR>(T? input, Action<TR?>? callback, Action<ErrorCode, string>? errorCallback, string? method, int timeout, bool bShowLoading);

    /// <inheritdoc cref="CallEx"/>
    void CallExInQueue<T, TR>(
        T? input, Action<TR?>? callback, Action<ErrorCode, string>? errorCallback, string? method, int timeout, bool bShowLoading, Action? stoppedByApp);

    /// <summary>The key of the current connection.</summary>
    string CryptKey { set; }

    void HideLoading();
    bool IsConnected { get; }
}

/// <summary>The program around a client.</summary>
public interface IActionClientContext : IActionClientConfig
{
    bool InternetReachable { get; }

    /// <summary>In each frame, on the thread on which all callbacks run.</summary>
    event Action? OnUpdate;

    event Action? OnAppQuit;

    /// <summary>The player sees that he has to wait.</summary>
    bool ShowLoading { get; set; }

    /// <summary>The server says what time it is.</summary>
    void Sync(DateTime now);

    bool IsSynced { get; }
    DateTime Now { get; }

    void OnObjectPushedFromServer(object obj);
}

/// <summary>What servers hear of a program, and how patient it is. Times are in milliseconds.</summary>
public interface IActionClientConfig
{
    string GameVersion { get; }
    int DefaultActionTimeoutMS { get; }
    int HeartBeatIntervalMS { get; }
    int HeartBeatTimeoutMS { get; }

    /// <summary>Has the program's own actions.</summary>
    Assembly ActionAssembly { get; }

    /// <summary>The full name of an action's class, with {0} for its id.</summary>
    string ActionTypeFormat { get; }

    string ApplicationPlatform { get; }
}

public static class ActionClientConfig
{
    /// <summary>Otherwise failed actions are warnings.</summary>
    public static bool LogActionErrorAsError { get; set; } = KXRuntimeOptions.Has("Log_ScutActionErrorAsError");
}

/// <summary>Hears of what went wrong with an action that has no callback for it.</summary>
public interface IActionClientDefaultErrorHandler
{
    void OnActionError(IActionClient ActionClient, int socketSeqId, GameAction gameAction, ErrorCode errorCode, string errorInfo);
}

public sealed class TrapActionClientDefaultErrorHandler : KXSingleton<TrapActionClientDefaultErrorHandler>, IActionClientDefaultErrorHandler
{
    private static readonly IKXLogger logger = KXLogManager.GetLogger("AClient");

    public void OnActionError(IActionClient ActionClient, int socketSeqId, GameAction gameAction, ErrorCode errorCode, string errorInfo) =>
        logger.Warn("Action#{0} 出现错误，当前的缺省错误处理程序并没有做任何事情。", gameAction.ActionId);
}
