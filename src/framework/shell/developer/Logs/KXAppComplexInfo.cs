using KXProtoBuf;

namespace KXFrameWork.DTO.Common;

/// <summary>What a developer's tool shows of a device and the game on it.</summary>
[ProtoContract]
public sealed class KXAppComplexInfo
{
    [ProtoMember(1)] public PhoneMemInfo? PhoneMemInfo { get; set; }
    [ProtoMember(2)] public string? DeviceId { get; set; }
    [ProtoMember(3)] public string? SysUser { get; set; }
    [ProtoMember(4)] public string? KXVersion { get; set; }
    [ProtoMember(5)] public string? SysInfoSimple { get; set; }
    [ProtoMember(6)] public string? DeviceInfo { get; set; }
    [ProtoMember(7)] public string? LongDeviceId { get; set; }
    [ProtoMember(8)] public string? GameUser { get; set; }
    [ProtoMember(9)] public string? AppName { get; set; }
    [ProtoMember(10)] public string? AppPubSN { get; set; }
    [ProtoMember(11)] public int StartCount { get; set; }
    [ProtoMember(12)] public string? ThreadInfo { get; set; }
    [ProtoMember(13)] public string? BuildInfo { get; set; }

    /// <summary>The code was compiled ahead of time; null when nobody knows.</summary>
    [ProtoMember(14)] public bool? AotCode { get; set; }

    [ProtoMember(15)] public string? DevelopMsg { get; set; }
    [ProtoMember(16)] public string? PersistentDataPath { get; set; }
    [ProtoMember(17)] public int WebHostRPCIn { get; set; }
    [ProtoMember(18)] public int WebHostRPCOut { get; set; }
    [ProtoMember(19)] public string? PBBoostInfo { get; set; }
}
