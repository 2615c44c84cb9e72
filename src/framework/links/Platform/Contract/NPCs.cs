using KXFrameWork.RoomService;
using KXProtoBuf;

namespace KXFrameWork.Basalt.Support.NPCService;

/// <summary>A player that the platform plays joins a room.</summary>
[ProtoContract]
[PlatformRoute("/NPC/Start", SignedIn = true)]
public class StartNPC : IReturnVoid
{
    [ProtoMember(1)] public RoomEndPoint? TheRoomEndPoint { get; set; }
}

[ProtoContract]
[PlatformRoute("/NPC/StartEx", SignedIn = true)]
public sealed class StartNPCEx : StartNPC, IReturnVoid
{
    [ProtoMember(1)] public ExitModeType ExitMode { get; set; }
    [ProtoMember(2)] public int LifeMS { get; set; }
}

/// <summary>When a player of the platform leaves.</summary>
public enum ExitModeType
{
    WITH_CREATOR = 0,
    FIXED = 1,
}
