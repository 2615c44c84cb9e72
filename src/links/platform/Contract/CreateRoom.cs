using KXFrameWork.Basalt.Support.GameService;

namespace KXFrameWork.Basalt;

[PlatformRoute("/Room/Create", SignedIn = true)]
public sealed class CreateRoom : CreateRoomBasic, IReturn<CreateRoomResponse>;
