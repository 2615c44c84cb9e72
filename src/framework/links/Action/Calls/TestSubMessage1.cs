/*
 * A subtype with one text, listed in its base under tag 2.
 */
using KXProtoBuf;

namespace KXFrameWork.Scut.RPC;

[ProtoContract]
public sealed class TestSubMessage1 : TestBaseMessage
{
    [ProtoMember(1)] public string Addr { get; set; } = "";
}
