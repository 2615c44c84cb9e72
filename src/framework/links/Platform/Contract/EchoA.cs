using KXProtoBuf;

namespace KXFrameWork.Basalt.Support;

/// <summary>Comes back as it is, from a service that answers later.</summary>
[ProtoContract]
[PlatformRoute("/EchoA")]
public sealed class EchoA : IReturn<EchoA>
{
    [ProtoMember(1)] public string? Message { get; set; }
}
