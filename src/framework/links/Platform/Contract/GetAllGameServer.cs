/*
 * Lists the game servers for a signed-in caller, each with name and URL.
 */
using KXProtoBuf;

namespace KXFrameWork.Basalt.Support.IDService;

[ProtoContract]
[PlatformRoute("/GameServer/GetAll", SignedIn = true)]
public sealed class GetAllGameServer : IReturn<List<GameServerBasic>>;
