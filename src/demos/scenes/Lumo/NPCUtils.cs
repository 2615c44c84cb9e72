using KXFrameWork.Basalt;
using KXFrameWork.Basalt.Support.IDService;
using KXFrameWork.Basalt.Support.NPCService;

namespace KXFrameWork.Demo.Lumo.Client;

public static class NPCUtils
{
    private const int LifeMS = 10_000;

    private static readonly IKXLogger logger = KXLogManager.GetLogger("NPCUtils");

    /// <summary>Asks the platform for a player who walks by himself, and leaves when this one does.</summary>
    public static async Task SpawnNPCRemote()
    {
        var server = await PlatformClient.AskText(
            BasaltClientConfig.IdServerURL, new GetKeyValue { Key = "NPCServer:Tessamor" }, BasaltClientConfig.Token);
        if (server.InVisible())
            throw new SimpleMsgException("NPC服务器[Tessamor]没有开。");
        logger.Info("npcServerURL = [{0}]", server);
        var npc = new StartNPCEx { TheRoomEndPoint = BasaltClientConfig.TheRoom!.RoomEndPoint, ExitMode = ExitModeType.WITH_CREATOR, LifeMS = LifeMS };
        await PlatformClient.AskText(server, npc, BasaltClientConfig.Token);
    }
}
