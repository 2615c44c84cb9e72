using KXProtoBuf;

namespace KXFrameWork.Scut.RPC;

[ProtoContract]
public sealed class GetSecret
{
    /// <summary>Milliseconds to wait before.</summary>
    [ProtoMember(1)] public int State { get; set; }
}
