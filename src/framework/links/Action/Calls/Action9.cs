/*
 * Sends an object as its full type name followed by its serialized body, and ignores what a reply
 * contains.
 */
using KXProtoBuf;

namespace KXFrameWork.Scut;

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
        try
        {
            // Done before the name is written, so a failure leaves neither name nor body in the
            // request. It is logged and not passed to the caller.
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
