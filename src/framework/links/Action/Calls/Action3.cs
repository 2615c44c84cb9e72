/*
 * Carries a typed call to a server method: SendParameter writes the method name, both type names,
 * any extra messages and then the serialized input. DecodePackage stores the result under "ret" in
 * a dictionary that GetResponseData and GetResult share. When TR is BinaryReader the reply is
 * handed over unparsed, and Dispose closes it once the callback is over, so it has to be read
 * inside the callback.
 */
using KXProtoBuf;

namespace KXFrameWork.Scut;

/// <summary>Calls a method of the server.</summary>
internal sealed class Action3<T, TR>(string? method, T? input) : GameAction(3)
{
    private const string Owner = "Action3";

    private static readonly IKXLogger logger = KXLogManager.GetLogger("AClient");

    /// <summary>
    /// GameAction adds its two timing values to this same dictionary before the callback runs.
    /// </summary>
    private readonly Dictionary<object, object?> _ActionResult = [];

    public override string Title
    {
        get
        {
            var name = method ?? "Any";
            // With full names on, "Add" from int to string reads "Add(Int32):String", otherwise
            // just "Add".
            return Action3Config.FullMethodInContext ? "{0}({1}):{2}".f(name, typeof(T).Name, typeof(TR).Name) : name;
        }
    }

    /// <summary>Who wants to read the reply himself gets all of it.</summary>
    private static bool ReadsItself => typeof(TR) == typeof(BinaryReader);

    /// <summary>
    /// For a reference type, null means that there was no body or that it could not be
    /// deserialized.
    /// </summary>
    public TR? GetResult() => (TR?)_ActionResult.GetValueOrDefault("ret");

    public override void Dispose()
    {
        if (_ActionResult.GetValueOrDefault("ret") is BinaryReader reader)
            reader.Dispose();
    }

    protected override void SendParameter(NetWriter writer, ActionParam? actionParam)
    {
        writer.writeString("method", method);
        writer.writeString("input", typeof(T).FullName);
        writer.writeString("output", ReadsItself ? typeof(string).FullName : typeof(TR).FullName);
        if (!Action3Config.DisableExtraMessage && Solo<IHasAction3ExtraMessage>.One is { } extra)
            foreach (var message in extra.ExtraMessages)
                writer.writeString("extra/" + message.GetType().FullName, KXJsonFacade.ToJson(message));
        // A null input sends no body at all, only the names above.
        if (input is null)
            return;
        try
        {
            var body = DirectProtoBufTools.SerializeAsBufferFromPool(input, Owner);
            writer.WriteBytes(ref body);
        }
        catch (Exception e)
        {
            logger.ErrorByInterval(60, "无法序列化 [{0}] {1}", typeof(T).GetSourceName(), e.Message);
            // Rethrown so that no frame is built without its body.
            throw;
        }
    }

    protected override void DecodePackage(NetReader reader)
    {
        if (ReadsItself)
        {
            _ActionResult["ret"] = reader.TryTakeOutSubStream();
            return;
        }
        try
        {
            _ActionResult["ret"] = reader.TryReadEndAsStream() is { } body ? DirectProtoBufTools.Deserialize<TR>(body) : null;
        }
        catch (Exception e)
        {
            // The failure ends here, so the reply still counts as decoded and the stored result is
            // null.
            _ActionResult["ret"] = null;
            logger.ErrorByInterval(60, "反序列化失败 [{0}]\r\n{1}", typeof(TR).GetSourceName(), e);
        }
    }

    protected override Dictionary<object, object?> GetResponseData() => _ActionResult;
}
