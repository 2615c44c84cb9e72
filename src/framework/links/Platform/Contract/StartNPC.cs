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
