/*
 * Defines requests with fixed ids: text echoes, an object pushed by the server, one sent by the
 * client, a free list of values and a check of empty texts. Each fills its request in
 * SendParameter. For a reply, GameAction runs DecodePackage first and GetResponseData after it, so
 * decoded values wait in fields in between. An exception in either makes the reply count as not
 * decoded.
 */
using KXProtoBuf;

namespace KXFrameWork.Scut;

/// <summary>Says a text and gets one back.</summary>
public abstract class EchoAction(int actionId) : GameAction(actionId)
{
    /// <summary>
    /// Carries the text from DecodePackage to GetResponseData, and stays empty until a reply is
    /// read.
    /// </summary>
    private string msg = "";

    protected override void SendParameter(NetWriter writer, ActionParam? actionParam) => writer.writeString("msg", actionParam?.Get<string>("msg"));
    protected override void DecodePackage(NetReader reader) => msg = reader.readString();
    protected override Dictionary<object, object?> GetResponseData() => new() { ["msg"] = msg };
}

/// <summary>
/// Id 5 is all it adds to the echo.
/// </summary>
public sealed class Action5() : EchoAction(5);

/// <summary>Says a text and gets one back, for those who have logged in.</summary>
public sealed class Action6() : EchoAction(6);

/// <summary>Something that the server says unasked. What can't be read is no object.</summary>
public sealed class Action7() : GameAction(7)
{
    private static readonly IKXLogger logger = KXLogManager.GetLogger("AClient");

    /// <summary>Whether the message is for the client itself.</summary>
    public bool Sys { get; private set; }

    public object? TheObject { get; private set; }

    protected override void SendParameter(NetWriter writer, ActionParam? actionParam) { }

    /// <summary>
    /// The order is flag, type name, body, and reading stops at the first part that fails. A flag
    /// of 1 followed by an unknown type name leaves Sys true and TheObject null.
    /// </summary>
    protected override void DecodePackage(NetReader reader)
    {
        if (!reader.TryGetInt(out var isSys, logError: false))
        {
            logger.Error("Action7 执行错误，数据中没有 IsSys");
            return;
        }
        Sys = isSys != 0;
        if (!reader.TryReadString(out var name))
            logger.Error("Action7 执行错误，数据中没有 Type");
        else if (DorrinContext.Default.LoadTypeCached(name) is not { } type)
            logger.Error("Action7 执行错误，找不到类型 {0}", name);
        else
            Read(reader, type, name);
    }

    protected override Dictionary<object, object?> GetResponseData() => new() { ["ret"] = TheObject };

    /// <summary>
    /// Takes everything left in the reader as the body, so the flag and the name must be read
    /// before. A bad body is logged and not thrown, so the reply still counts as decoded.
    /// </summary>
    private void Read(NetReader reader, Type type, string name)
    {
        try
        {
            TheObject = DirectProtoBufTools.Deserialize(reader.ReadEndAsStream(), type);
        }
        catch (Exception e)
        {
            logger.Error(e, "Action7 执行错误，无法反序列化 {0}", name);
        }
    }
}

/// <summary>Something that the client says, without waiting for a reply.</summary>
public sealed class Action9 : GameAction
{
    private static readonly IKXLogger logger = KXLogManager.GetLogger("AClient");

    private readonly object? _TheObject;

    /// <summary>For a server that answers nevertheless.</summary>
    public Action9() : base(9) { }

    public Action9(object obj) : this() => _TheObject = obj;

    protected override void SendParameter(NetWriter writer, ActionParam? actionParam)
    {
        // Serializing comes before the type name is written, so an object that fails adds neither
        // name nor body. The exception ends here, and the rest of the frame is still built.
        try
        {
            var body = DirectProtoBufTools.SerializeAsBufferFromPool(_TheObject!, "Action9");
            writer.writeString("type", _TheObject!.GetType().FullName);
            writer.WriteBytes(ref body);
        }
        catch (Exception e)
        {
            logger.Error(e, "Action9无法发送。[{0}]序列化错误。", _TheObject?.GetType());
        }
    }

    protected override void DecodePackage(NetReader reader) { }
    /// <summary>
    /// GameAction turns null into an empty dictionary.
    /// </summary>
    protected override Dictionary<object, object?>? GetResponseData() => null;
}

/// <summary>Says anything and expects nothing.</summary>
public sealed class Action44() : GameAction(44)
{
    protected override void SendParameter(NetWriter writer, ActionParam? actionParam)
    {
        // No parameters means no values. The invariant culture writes 1.5 as "1.5" whatever the
        // player's locale.
        foreach (var (key, value) in actionParam?.ToArray() ?? [])
            writer.writeString(key, Convert.ToString(value, System.Globalization.CultureInfo.InvariantCulture));
    }

    protected override void DecodePackage(NetReader reader) { }
    protected override Dictionary<object, object?> GetResponseData() => [];
}

/// <summary>Empty texts come back empty.</summary>
public sealed class Action45() : GameAction(45)
{
    protected override void SendParameter(NetWriter writer, ActionParam? actionParam) => writer.writeString("strkey", "");

    /// <summary>
    /// Both texts must be readable, and joining them tests both at once: "" + "" passes, "" + "a"
    /// does not.
    /// </summary>
    protected override void DecodePackage(NetReader reader) =>
        Mini.ThrowIfFalse(reader.TryReadString(out var one) && reader.TryReadString(out var two) && one + two == "", "MW编程错误");

    protected override Dictionary<object, object?> GetResponseData() => [];
}
