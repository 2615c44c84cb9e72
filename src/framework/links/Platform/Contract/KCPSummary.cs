using KXProtoBuf;

namespace KXFrameWork.Basalt.Support.IDService;

/// <summary>What a link did, and where.</summary>
[ProtoContract]
public class KCPSummary : KCPRunReport
{
    [ProtoMember(4)] public string? DeviceInfo { get; set; }
    [ProtoMember(5)] public string? Memo { get; set; }
}
