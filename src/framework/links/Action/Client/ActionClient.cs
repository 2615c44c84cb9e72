/*
 * Holds one connection to an action server, opens it on the first request and sends actions over
 * it. Send and SendEx create an action and pass it to SendNow, which gets a usable connection from
 * Socket(), encodes the action for it and sends it; replies are picked up later by Update. A
 * closed connection moves from mSocket to endedSockets, so that its last packets are still
 * handled. Nothing here locks, so calls and Update belong on one thread. Destroy is final, and
 * Send throws afterwards.
 */
namespace KXFrameWork.Scut;

public partial class ActionClient : IActionClient
{
    protected const string Canceled = "用户关闭ActionClient";

    private static readonly IKXLogger _Logger = KXLogManager.GetLogger("AClient");
    private static readonly bool _LogUpperSend = KXRuntimeOptions.Has("Log_ScutAClientSend");
    /// <summary>
    /// Shared by all clients and raised before use, so the first client gets number 0.
    /// </summary>
    private static int _NextSeqId = -1;

    private readonly IActionClientDefaultErrorHandler _DefaultErrorHandler;

    /// <summary>Connections that have ended, though not all that came of them was looked at.</summary>
    private readonly List<SocketConnect> endedSockets = [];

    /// <summary>
    /// Null before the first request and after the end of a connection was handled. It can hold a
    /// closed socket for a while, so a test for null alone doesn't tell whether there is a
    /// connection.
    /// </summary>
    private SocketConnect? mSocket;
    /// <summary>
    /// Volatile because the loop of ActionClientAsync reads it from changing pool threads.
    /// </summary>
    private volatile bool _Closed;

    public ActionClient(string url, IActionClientContext context, IActionClientDefaultErrorHandler errorHandler, IScutSocketOptionsDevOnly socketOpts)
        : this(url, context, errorHandler, socketOpts, updatesItself: false) { }

    /// <param name="updatesItself">On a thread of its own, which calls <see cref="Update"/>.</param>
    protected ActionClient(
        string url, IActionClientContext context, IActionClientDefaultErrorHandler errorHandler, IScutSocketOptionsDevOnly socketOpts, bool updatesItself)
    {
        (URL, Context, _DefaultErrorHandler, SocketOptions) = (url, context, errorHandler, socketOpts);
        // A client that updates itself must not hang on OnUpdate as well, or two threads would run
        // its callbacks. Destroy unsubscribes in both cases, which does nothing if the handler was
        // never added.
        if (!updatesItself)
            Context.OnUpdate += Update;
        Context.OnAppQuit += Quit;
        _Logger.Info("▲▲▲ NetCreated [{1}] N#{0}", SeqId, URL);
    }

    public string URL { get; }
    public int SeqId { get; } = Interlocked.Increment(ref _NextSeqId);
    public int SockSeqId => mSocket?.SeqId ?? -1;
    public IActionClientContext Context { get; }
    public IScutSocketOptionsDevOnly SocketOptions { get; }
    public bool EnableDefaultErrorHandler { get; set; } = true;
    public bool IsConnected => mSocket is { Closed: false };
    public string? SecretDevOnly { get; set; }

    public string CryptKey
    {
        // Reaches only the connection that exists now; without one the value is dropped.
        set => mSocket?.CryptKey = value;
    }

    protected bool IsDestroyed => _Closed;

    public void HideLoading() => Context.ShowLoading = false;
    public void KeepAlive(bool keep) => mSocket?.KeepAlive(keep);
    /// <summary>
    /// Callbacks of what was pending may run before this returns, as SafeCloseSocket calls Update.
    /// The next request opens a new connection.
    /// </summary>
    public void ResetSocket() => SafeCloseSocket("ActionClient.ResetSocket", noCallback: false);

    public void SimuReceiveError()
    {
        if (mSocket is { } socket)
            socket.SimuRecvError();
        else
            _Logger.Warn("当前没有连接，无法模拟接收错误。N#{0}", SeqId);
    }

    public void Send(int actionId, Action<Dictionary<object, object?>>? callback, ActionParam? actionParam, bool bShowLoading)
    {
        ThrowIfClosed("上层应用程序编写错误：ActionClient已经关闭。请重建ActionClient N#{0}");
        SendNow(Create(actionId, callback, null, GameAction.TIMEOUTMS_NOT_SET), actionParam);
    }

    public void SendEx(
        int actionId, Action<Dictionary<object, object?>>? callback, Action<ErrorCode, string>? errorCallback, ActionParam? actionParam, int timeout, bool bShowLoading)
    {
        // Unlike Send, a closed client doesn't throw here: the error callback runs at once, inside
        // this call, before SendEx returns.
        if (_Closed)
            errorCallback?.Invoke(ErrorCode.UserCanceled, Canceled);
        else
            SendNow(Create(actionId, callback, errorCallback, timeout), actionParam);
    }

    public void ThrowIfClosed() => Mini.ThrowIfTrue(_Closed, "编程错误。ActionClient已经销毁。");

    /// <summary>
    /// The order matters. The events are unhooked first, so that neither a frame nor the program's
    /// end comes in again; then the queue is cleared and the connection closed, with callbacks if
    /// they are wanted.
    /// </summary>
    public void Destroy(string reason, bool noCallback)
    {
        _Logger.Info("开始销毁，原因 [{0}]", reason);
        Context.OnAppQuit -= Quit;
        Context.OnUpdate -= Update;
        ClearActionQueue("ActionClient.Destroy", noCallback);
        SafeCloseSocket("ActionClient.Destroy", noCallback);
        // Set only after the first round, so callbacks in that round can still send without an
        // exception. The second round clears away what they started, this time without callbacks,
        // so they can't start it over again.
        _Closed = true;
        // A callback may have tried again.
        if (QueuedCount > 0)
            ClearActionQueue("ActionClient.Destroy", noCallback: true);
        SafeCloseSocket("ActionClient.Destroy", noCallback: true);
        _Logger.Info("▼▼▼ Net Destroyed [{0}] [{1}] N#{2}", URL, reason, SeqId);
    }

    protected GameAction Create(int actionId, Action<Dictionary<object, object?>>? callback, Action<ErrorCode, string>? errorCallback, int timeout) =>
        ActionFactory.Create(actionId, callback, errorCallback, Context, SocketOptions, timeout);

    protected void SendNow(GameAction action, ActionParam? param, bool ignoreReturn = false)
    {
        // The connection comes first because the data is encrypted with its Crypter, and a new
        // connection has another one. A malformed URL throws here, before anything is encoded.
        var socket = Socket();
        using var data = action.PrepairDataTobeSent(param, socket.Crypter);
        if (_LogUpperSend)
            _Logger.Debug("M{1:D3} > {4,-17} [{5,7}{6}{7}{8,7}] N{0}/S{2:D2} 限{9} {10}",
                SeqId, action.MsgId, socket.SeqId, action.ActionId, action.ShortTitle, action.DataSize.ToMBKBB(), action.Zipped ? "小" : "大",
                action.Encryped && socket.Crypter is not null ? "黑" : "白", action.NetSize.ToMBKBB(), socket.GetTimeoutSting(action),
                TimeText(action.ZipMS, action.CryptMS));
        socket.Send(data, new(action) { IgnoreReturn = ignoreReturn });
        // Nobody will wait for the reply, so the action ends as soon as it is sent.
        if (ignoreReturn)
            action.End();
    }

    protected void SafeCloseSocket(string reason, bool noCallback)
    {
        // With noCallback the current packet is given up. Update is called directly, so the
        // remains are handled before this returns, even when Destroy has already unhooked it from
        // the frame event.
        mSocket?.Close(reason, keepCurrentPacket: !noCallback);
        Update();
    }

    /// <summary>What took no time isn't told.</summary>
    private static string TimeText(int zipMS, int cryptMS) => (zipMS > 0 ? $"{zipMS}Z" : "") + (cryptMS > 0 ? $"{cryptMS}C" : "");

    /// <summary>
    /// The complaint is a format text whose {0} becomes SeqId, both in the log and in the
    /// exception.
    /// </summary>
    private void ThrowIfClosed(string complaint)
    {
        if (!_Closed)
            return;
        _Logger.Fatal(complaint, SeqId);
        throw new AppCodeBugException(complaint.f(SeqId));
    }

    /// <summary>One that has ended is replaced, so that what fails can be tried again at once.</summary>
    private SocketConnect Socket()
    {
        if (mSocket is { Closed: true } old)
        {
            // Kept rather than dropped, since packets may still wait in it; Update handles them
            // and then calls SayFinal.
            endedSockets.Add(old);
            mSocket = null;
        }
        if (mSocket is not null)
            return mSocket;
        // The last colon separates the port: "host:9001" gives "host" and 9001, while "host" alone
        // throws. The URL is checked only here, so a bad one shows at the first request and not in
        // the constructor.
        var colon = URL.LastIndexOf(':');
        if (colon < 0 || !int.TryParse(URL.AsSpan(colon + 1), System.Globalization.CultureInfo.InvariantCulture, out var port))
            throw new ArgumentException("URL应为 host:port [{0}]".f(URL));
        return mSocket = new(URL[..colon], port, Context, SocketOptions);
    }

    private void Quit()
    {
        _Logger.Info("退出游戏。");
        Destroy("游戏退出", noCallback: true);
    }
}
