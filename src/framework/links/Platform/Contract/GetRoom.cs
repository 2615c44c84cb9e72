/*
 * Looks for one room by RoomLogicPK and Name, where GetRoomFromId takes a number.
 */
using KXProtoBuf;

namespace KXFrameWork.Basalt.Support.GameService;

[ProtoContract]
[PlatformRoute("/Room/GetRoom", SignedIn = true)]
public sealed class GetRoom : IReturn<Room>
{
    [ProtoMember(1)] public string? RoomLogicPK { get; set; }
    [ProtoMember(2)] public string? Name { get; set; }
}
