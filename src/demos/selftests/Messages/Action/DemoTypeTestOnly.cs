/*
 * Carries three fields under fixed protobuf numbers, which both sides must share.
 */
namespace KXFrameWork.Scut.RPC;

[ProtoContract]
public class DemoTypeTestOnly
{
    [ProtoMember(1)] public int Id { get; set; }
    [ProtoMember(2)] public byte[]? Buffer { get; set; }
    [ProtoMember(3)] public string? Info { get; set; }
}
