/*
 * Takes its parameters from CreateRoomBasic and adds route and answer type.
 */
namespace KXFrameWork.Basalt.Support.GameService;

[PlatformRoute("/Room/Create", SignedIn = true)]
public sealed class CreateRoom : CreateRoomBasic, IReturn<CreateRoomResponse>;
