using KXFrameWork.Scut.Inner;

namespace KXFrameWork.Scut;

/// <summary>One request to the server, and what becomes of its reply. A class for each kind, found by its id.</summary>
public abstract partial class GameAction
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
}
