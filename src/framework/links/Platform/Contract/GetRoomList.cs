/*
 * Asks for rooms, with RoomLogicPK as the kind of game; GetRoomListResponse brings them.
 */
using KXProtoBuf;

namespace KXFrameWork.Basalt.Support.GameService;

[ProtoContract]
[PlatformRoute("/Room/GetAll", SignedIn = true)]
public sealed class GetRoomList : IReturn<GetRoomListResponse>
{
    [ProtoMember(1)] public string? RoomLogicPK { get; set; }
}
