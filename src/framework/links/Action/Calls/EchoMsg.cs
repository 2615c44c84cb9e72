/*
 * A serializable message with one text, which ToString shows in brackets.
 */
using KXProtoBuf;

namespace KXFrameWork.Scut.RPC;

[ProtoContract]
public sealed class EchoMsg
{
    [ProtoMember(1)] public string Message { get; set; } = "";

    public override string ToString() => $"EchoMsg[{Message}]";
}
