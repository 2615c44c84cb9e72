/*
 * Creates a room for a signed-in caller from what CreateRoomBasic holds.
 */
using KXProtoBuf;

namespace KXFrameWork.Basalt.Support.GameService;

[ProtoContract]
[PlatformRoute("/Room/Create", SignedIn = true)]
public sealed class CreateRoom : CreateRoomBasic, IReturn<CreateRoomResponse>;
