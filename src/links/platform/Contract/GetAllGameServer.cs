/*
 * Request without parameters for a list of GameServerBasic, after a sign-in.
 */
namespace KXFrameWork.Basalt.Support.IDService;

[PlatformRoute("/GameServer/GetAll", SignedIn = true)]
public sealed class GetAllGameServer : IReturn<List<GameServerBasic>>;
