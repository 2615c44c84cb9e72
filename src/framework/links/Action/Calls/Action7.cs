/*
 * Receives an object pushed by the server as a flag, a type name and a serialized body.
 * DecodePackage finds the type by its name, Read deserializes the body, and GetResponseData passes
 * the object on under "ret". Missing parts, unknown types and bad bodies are logged, not thrown,
 * and leave TheObject null.
 */
using KXProtoBuf;

namespace KXFrameWork.Scut;

/// <summary>Something that the server says unasked. What can't be read is no object.</summary>
public sealed class Action7() : GameAction(7)
{
    private static readonly IKXLogger logger = KXLogManager.GetLogger("AClient");

    /// <summary>Whether the message is for the client itself.</summary>
    public bool Sys { get; private set; }

    public object? TheObject { get; private set; }

    protected override void SendParameter(NetWriter writer, ActionParam? actionParam) { }

    protected override void DecodePackage(NetReader reader)
    {
        if (!reader.TryGetInt(out var isSys, logError: false))
        {
            logger.Error("Action7 执行错误，数据中没有 IsSys");
            return;
        }
        // Any number but 0 counts as true, and the flag stays set even if a later part is missing.
        Sys = isSys != 0;
        if (!reader.TryReadString(out var name))
            logger.Error("Action7 执行错误，数据中没有 Type");
        else if (DorrinContext.Default.LoadTypeCached(name) is not { } type)
            logger.Error("Action7 执行错误，找不到类型 {0}", name);
        else
            Read(reader, type, name);
    }

    protected override Dictionary<object, object?> GetResponseData() => new() { ["ret"] = TheObject };

    private void Read(NetReader reader, Type type, string name)
    {
        try
        {
            // Takes all that is left, so nothing can be read after it.
            TheObject = DirectProtoBufTools.Deserialize(reader.ReadEndAsStream(), type);
        }
        catch (Exception e)
        {
            logger.Error(e, "Action7 执行错误，无法反序列化 {0}", name);
        }
    }
}
