/*
 * A subtype with one text, listed in its base under tag 3.
 */
using KXProtoBuf;

namespace KXFrameWork.Scut.RPC;

[ProtoContract]
public sealed class TestSubMessage2 : TestBaseMessage
{
    [ProtoMember(1)] public string Tel { get; set; } = "";
}
