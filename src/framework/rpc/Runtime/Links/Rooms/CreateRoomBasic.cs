using KXProtoBuf;

namespace KXFrameWork.Basalt.Support.GameService;

/// <summary>What every request for a room tells.</summary>
[ProtoContract]
public class CreateRoomBasic
{
    [ProtoMember(1)] public string? RoomLogicPK { get; set; }
    [ProtoMember(2)] public string? RoomName { get; set; }
    [ProtoMember(3)] public int MaxUserCount { get; set; }

    /// <summary>What this kind of room wants to know, as JSON.</summary>
    [ProtoMember(4)] public string? RoomLogicSetupData { get; set; }
    [ProtoMember(5)] public int ExpireMS { get; set; } = 20000;
    [ProtoMember(6)] public string? CreatorNickName { get; set; }

    public bool IsValid() => RoomLogicPK.Visible() && RoomName.Visible() && MaxUserCount > 0;
}
