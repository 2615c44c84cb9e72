using System.Globalization;
using System.Text;
using System.Web;
using KXFrameWork.Scut.Inner;

namespace KXFrameWork.Scut;

/// <summary>Writes one request: its values as text, and perhaps an object behind them.</summary>
public sealed class NetWriter
{
    private const string Owner = nameof(NetWriter);

    private static readonly HashSet<string> _ReservedKey = new(StringComparer.OrdinalIgnoreCase) { "msgid", "sid", "st", "devflag" };
    private static readonly string? _DeviceId = PlatformAware.DeviceId;

    private readonly StringBuilder text = new();
    private BufferFromPool _ProtobufBytes;
    private bool _ProtobufBytesUsed;

    public NetWriter(uint devflag, int msgId)
    {
        MsgId = msgId;
        // Nobody has a session here, but servers look for its two values.
        text.Append(CultureInfo.InvariantCulture, $"MsgId={msgId}&Sid=&St=&devflag={devflag}");
        if (_DeviceId is not null)
            text.Append("&__KXLog_DeviceID=").Append(_DeviceId);
    }

    /// <summary>Hears of every value that is written, with its name.</summary>
    public static Action<string, object>? OnWriteAction { get; set; }

    public int MsgId { get; }

    private static ReadOnlySpan<byte> EnterChar => "\r\n\r\n"u8;

    public void writeInt32(string szKey, int nValue) => Add(szKey, nValue, nValue.ToString(CultureInfo.InvariantCulture));

    /// <summary>Nothing at all for null.</summary>
    public void writeString(string szKey, string? szValue)
    {
        if (szValue is not null)
            Add(szKey, szValue, HttpUtility.UrlEncode(szValue));
    }

    /// <summary>Takes the buffer over. There is room for one.</summary>
    public void WriteBytes(ref BufferFromPool data)
    {
        if (_ProtobufBytesUsed)
            throw new InvalidOperationException("WriteBytes只能用一次");
        (_ProtobufBytes, _ProtobufBytesUsed, data) = (data, true, default);
    }

    /// <summary>The finished request. The writer is used up.</summary>
    /// <param name="needLength">Begin with the length.</param>
    public BufferFromPool PostData(bool needLength)
    {
        // Servers take the text apart after they have decoded it as a whole, so values are encoded twice.
        var request = Encoding.ASCII.GetBytes("?d=" + HttpUtility.UrlEncode(text.ToString()));
        var buffer = BufferFromPool.Rent(Owner, request.Length + EnterChar.Length + _ProtobufBytes.Size);
        buffer.Append(request);
        if (_ProtobufBytesUsed)
        {
            buffer.Append(EnterChar);
            buffer.AppendAndDispose(ref _ProtobufBytes);
        }
        return needLength ? AddDataLengthHeadAndDispose(buffer) : buffer;
    }

    public static BufferFromPool AddDataLengthHeadAndDispose(BufferFromPool data)
    {
        NetPacker.Add_Length_Header(ref data);
        return data;
    }

    /// <summary>Says that this end is still there.</summary>
    /// <returns>A whole frame.</returns>
    public static BufferFromPool BuildHearbeatPackage(uint devflag, out int msgId)
    {
        var writer = new NetWriter(devflag, msgId = GameAction.NewMsgId());
        writer.writeInt32("actionId", 1);
        var data = writer.PostData(needLength: true);
        NetPacker.ZipCryptAddLength(NetWriterConfig.ForceOldProtocol, ref data, false, null, false, null, out _, out _);
        return data;
    }

    private void Add(string key, object value, string encoded)
    {
        if (PlatformAware.IsEditor && _ReservedKey.Contains(key))
            throw new AppCodeBugException("Action开发者编程错误：不能使用内置的名称 [{0}]".f(key));
        OnWriteAction?.Invoke(key, value);
        text.Append('&').Append(key).Append('=').Append(encoded);
    }
}

public static class NetWriterConfig
{
    /// <summary>Frames without marks, for servers that know no others.</summary>
    public static bool ForceOldProtocol { get; set; } = Solo<ISCutArgs>.One?.ForceOldProtocol ?? false;
}

/// <summary>What a request says: values by name, or a single one without a name.</summary>
public sealed class ActionParam
{
    private readonly Dictionary<string, object?>? _param;
    private object? _value;

    public ActionParam() => _param = new(StringComparer.OrdinalIgnoreCase);

    public ActionParam(Dictionary<string, string> values) : this()
    {
        foreach (var (key, value) in values)
            _param![key] = value;
    }

    /// <summary>Names mean nothing to it.</summary>
    public ActionParam(object? value) => SetValue(value);

    public static ActionParam Empty { get; } = new();

    public bool HasValue { get; private set; }

    public object? this[string key]
    {
        get => _param?.GetValueOrDefault(key);
        set
        {
            if (_param is not null)
                _param[key] = value;
        }
    }

    public static ActionParam Create(string key, object? v) => new() { [key] = v };

    public bool Contains(string key) => _param?.ContainsKey(key) == true;

    /// <summary>Until the function has seen enough.</summary>
    public void Foreach(Func<string, object?, bool> func)
    {
        foreach (var (key, value) in ToArray())
            if (!func(key, value))
                return;
    }

    public KeyValuePair<string, object?>[] ToArray() => [.. _param ?? []];

    public T? Get<T>(string name) => (T?)this[name];
    public T? GetValue<T>() => (T?)_value;
    public void SetValue(object? value) => (_value, HasValue) = (value, true);
}
