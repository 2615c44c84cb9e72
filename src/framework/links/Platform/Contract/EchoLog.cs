/*
 * A numbered message, whose two members travel under fixed field numbers.
 */
using KXProtoBuf;

namespace KXFrameWork.Basalt.Support;

[ProtoContract]
public sealed class EchoLog
{
    [ProtoMember(1)] public uint Id { get; set; }
    [ProtoMember(2)] public string? Message { get; set; }
}
