using KXProtoBuf;

namespace KXFrameWork.DTO.Common;

/// <summary>The device's memory as it was last measured, in bytes.</summary>
[ProtoContract]
public sealed class PhoneMemInfo
{
    public static readonly PhoneMemInfo Empty = new();

    /// <summary>What the process alone holds.</summary>
    [ProtoMember(1)] public float PrivateDirty { get; set; }

    [ProtoMember(2)] public float SharedDirty { get; set; }
    [ProtoMember(3)] public float FreeSys { get; set; }

    /// <summary>"success", or why there are no figures.</summary>
    [ProtoMember(4)] public string? Msg { get; set; }

    [ProtoMember(5)] public bool Success { get; set; }

    /// <summary>UTC.</summary>
    [ProtoMember(6)] public long LastUpdateTicks { get; set; }

    public string PrivateDirtyStr => ((double)PrivateDirty).ToGMKBB();
    public string SharedDirtyStr => ((double)SharedDirty).ToGMKBB();
    public string FreeSysStr => ((double)FreeSys).ToGMKBB();

    /// <summary>As clocks in Beijing show it.</summary>
    public string LastUpdate => new DateTime(LastUpdateTicks, DateTimeKind.Utc).ToBJString();

    /// <summary>How long ago that was.</summary>
    public string Life => new DateTime(LastUpdateTicks, DateTimeKind.Utc).ToLife();

    internal PhoneMemInfo Copy() => (PhoneMemInfo)MemberwiseClone();
}
