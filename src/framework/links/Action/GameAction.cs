using KXFrameWork.Scut.Inner;

namespace KXFrameWork.Scut;

/// <summary>One request to the server, and what becomes of its reply. A class for each kind, found by its id.</summary>
public abstract class GameAction
{
    public const string ActionNetTotalTimeKey = "__ActionTotalTime";
    public const string ActionServerProcessTimeKey = "__ActionServerProcessTime";
    public const int TIMEOUTMS_NOT_SET = -1;
    public const int TIMTOUTMS_MIN = 5000;

    /// <summary>Longer requests are zipped.</summary>
    private const int PlainSize = 1024;

    private const int MostOfTitle = 16;

    private static readonly IKXLogger _Logger = KXLogManager.GetLogger("Action");
    private static int s_Counter;

    private Dictionary<object, object?> _Result = [];

    protected GameAction(int actionId) => (ActionId, MsgId) = (actionId, NewMsgId());

    public int ActionId { get; }

    /// <summary>The reply has the same.</summary>
    public int MsgId { get; }

    // Whoever makes the action sets these.
    public IActionClientContext Settings { get; internal set; } = null!;
    public IScutSocketOptionsDevOnly SocketOpts { get; internal set; } = null!;
    public int TimeoutMSForced { get; internal set; } = TIMEOUTMS_NOT_SET;
    public Action<Dictionary<object, object?>>? Callback { get; set; }
    public Action<ErrorCode, string>? ErrorCallback { get; set; }

    /// <summary>The program itself dropped the request.</summary>
    public Action? OnStoppedByApp { get; set; }

    public ActionQueueSlot? ActionQueueSlot { get; internal set; }

    // About the last request that was made of it.
    public bool Zipped { get; private set; }
    public int DataSize { get; private set; }
    public int NetSize { get; private set; }
    public int ZipMS { get; private set; }
    public int CryptMS { get; private set; }

    /// <summary>For log lines.</summary>
    public virtual string? Title => null;

    public virtual int DefaultTimeoutMS => TIMEOUTMS_NOT_SET;
    public int TimeoutMS => TimeoutMSForced == TIMEOUTMS_NOT_SET ? DefaultTimeoutMS : TimeoutMSForced;
    public string TitleEx => Title ?? SocketConnect.GetActionName(ActionId);
    public string ShortTitle => TitleEx is { Length: > MostOfTitle } title ? title[..MostOfTitle] : TitleEx;
    public string DebugString => "Action#{0}[MsgId#{1}]".f(ActionId, MsgId);

    /// <summary>Runs when the action is over, whatever became of it.</summary>
    internal Action? Ended { get; set; }

    public static int NewMsgId() => Interlocked.Increment(ref s_Counter);

    /// <summary>When there is a key.</summary>
    public virtual bool EncryptStatus() => true;

    public bool Encryped => EncryptStatus();

    public virtual void Dispose() { }

    /// <summary>Adds the action's own values.</summary>
    protected abstract void SendParameter(NetWriter writer, ActionParam? actionParam);

    protected abstract void DecodePackage(NetReader reader);
    protected abstract Dictionary<object, object?>? GetResponseData();

    /// <summary>The whole frame.</summary>
    internal BufferFromPool PrepairDataTobeSent(ActionParam? actionParam, TDES? crypter)
    {
        var writer = new NetWriter(SocketOpts.DevFlagToServer, MsgId);
        writer.writeInt32("actionId", ActionId);
        if (Settings.IsSynced)
            writer.writeString("__sync_timestamp", Settings.Now.ToString("yyyy-MM-dd HH:mm:ss", System.Globalization.CultureInfo.InvariantCulture));
        writer.writeString("__application_platform", Settings.ApplicationPlatform);
        writer.writeString("__application_version", Settings.GameVersion);
        SendParameter(writer, actionParam);
        var data = writer.PostData(needLength: false);
        DataSize = data.Size;
        Zipped = DataSize > PlainSize;
        var old = NetWriterConfig.ForceOldProtocol;
        NetPacker.ZipCryptAddLength(
            old, ref data, Zipped, old ? KXPackToolRaw.SysZipRAWOldClientAndDispose : KXPackToolRaw.SysZipRAWAndDispose,
            Encryped, crypter is null ? null : crypter.EncrytFirst1K, out var zipMS, out var cryptMS);
        (ZipMS, CryptMS, NetSize) = (zipMS, cryptMS, data.Size);
        return data;
    }

    internal void End()
    {
        Dispose();
        Ended?.Invoke();
    }

    // What a reply sets off. Whatever the program's callbacks throw ends here.

    /// <summary>Hears of every reply that could be read: whether the action had been sent, its id, and the result.</summary>
    public static Action<bool, int, Dictionary<object, object?>>? OnReceiveAction { get; set; }

    internal bool TryDecodePackage(NetReader reader)
    {
        var decoded = Try("Action {0} DecodePackage exception.", () =>
        {
            using (reader)
                DecodePackage(reader);
        }) && Try("Action {0} GetResponseData exception.", () => _Result = GetResponseData() ?? []);
        if (decoded)
            Try("Action {0} OnReceiveAction exception.", () => OnReceiveAction?.Invoke(NetSize > 0, ActionId, _Result));
        return decoded;
    }

    /// <summary>The action is over when its callback is, which may be a frame later.</summary>
    internal void InvokeCallback(int nettimeMS, double processTimeMS)
    {
        if (Callback is not { } callback)
        {
            End();
            return;
        }
        _Result[ActionNetTotalTimeKey] = nettimeMS;
        _Result[ActionServerProcessTimeKey] = processTimeMS;
        if (Solo<IGameActionCallbackRunner>.One is { } runner)
            runner.Schedule(Run, _Result!);
        else
            Run(_Result!);

        void Run(Dictionary<object, object> result)
        {
            try
            {
                callback(result!);
            }
            catch (Exception e)
            {
                _Logger.Error(e, "回调异常 Action{0} [{1}].", ActionId, Title);
            }
            End();
        }
    }

    internal void InvokeErrorCallback(ErrorCode code, string text) =>
        Try("Action {0} ErrorCallback exception.", () => ErrorCallback?.Invoke(code, text));

    internal void InvokeStoppedCallback() => Try("Action {0} OnStoppedByApp exception.", () => OnStoppedByApp?.Invoke());

    private bool Try(string complaint, Action action)
    {
        try
        {
            action();
            return true;
        }
        catch (Exception e)
        {
            _Logger.Error(e, complaint, ActionId);
            return false;
        }
    }
}

/// <summary>An action on its way, and how it came out.</summary>
public sealed class ActionExecInfo(GameAction action) : IDisposable
{
    private long sentAt;

    public GameAction Action { get; } = action;

    /// <summary>Nobody waits for a reply.</summary>
    public bool IgnoreReturn { get; init; }

    public NetReader? Reader { get; private set; }
    public ErrorCode ErrorCode { get; private set; }
    public string ErrorMsg { get; private set; } = "";

    /// <summary>The minimum until it has left.</summary>
    public DateTime SendTimeUTC
    {
        get => new(Volatile.Read(ref sentAt), DateTimeKind.Utc);
        internal set => Volatile.Write(ref sentAt, value.Ticks);
    }

    public TimeSpan NetTime => Reader!.RecvTimeUTC - SendTimeUTC;

    internal void Answer(NetReader reader) => (Reader, ErrorCode, ErrorMsg) = (reader, (ErrorCode)reader.StatusCode, reader.Description);

    internal void Fail(ErrorCode code, string text)
    {
        DisposeReader();
        (ErrorCode, ErrorMsg) = (code, text);
    }

    public void DisposeReader()
    {
        Reader?.Dispose();
        Reader = null;
    }

    public void Dispose()
    {
        DisposeReader();
        Action.End();
    }
}

/// <summary>An action that waits for those before it.</summary>
public sealed class ActionQueueSlot
{
    public ActionQueueSlot(GameAction action, ActionParam? param, bool showLoading)
    {
        (Action, Param, ShowLoading) = (action, param, showLoading);
        action.ActionQueueSlot = this;
    }

    public GameAction Action { get; }
    public ActionParam? Param { get; }
    public bool ShowLoading { get; }
}
