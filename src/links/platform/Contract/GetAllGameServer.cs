namespace KXFrameWork.Basalt;

[PlatformRoute("/GameServer/GetAll", SignedIn = true)]
public sealed class GetAllGameServer : IReturn<List<GameServerBasic>>;
