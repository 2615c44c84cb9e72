/*
 * Creates a room without a token, so the caller gives a name in GuestName.
 */
using KXProtoBuf;

namespace KXFrameWork.Basalt.Support.GameService;

[ProtoContract]
[PlatformRoute("/Room/CreateAsGuest")]
public sealed class CreateRoomAsGuest : CreateRoomBasic, IReturn<CreateRoomResponse>
{
    [ProtoMember(1)] public string? GuestName { get; set; }
}
