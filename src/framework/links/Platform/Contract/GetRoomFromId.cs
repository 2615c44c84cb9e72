/*
 * Looks for one room by RoomLogicPK and a number, where GetRoom takes a name.
 */
using KXProtoBuf;

namespace KXFrameWork.Basalt.Support.GameService;

[ProtoContract]
[PlatformRoute("/Room/GetRoomFromId", SignedIn = true)]
public sealed class GetRoomFromId : IReturn<Room>
{
    [ProtoMember(1)] public string? RoomLogicPK { get; set; }
    [ProtoMember(2)] public int id { get; set; }
}
