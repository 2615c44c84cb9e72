using KXProtoBuf;

namespace KXFrameWork.Basalt.Support;

/// <summary>Comes back as it is.</summary>
[ProtoContract]
[PlatformRoute("/Echo")]
public sealed class Echo : IReturn<Echo>
{
    [ProtoMember(1)] public string? Message { get; set; }
}
