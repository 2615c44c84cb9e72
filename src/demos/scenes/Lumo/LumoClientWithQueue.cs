using KXFrameWork.Basalt;
using KXFrameWork.Basalt.Support.IDService;
using KXFrameWork.Basalt.Support.NPCService;
using KXFrameWork.Demo.Lumo.SharedData;

namespace KXFrameWork.Demo.Lumo.Client;

/// <summary>The client of somebody who plays: messages wait until the scene takes them.</summary>
/// <param name="disConnectedAction">Runs on the main thread, and gets to know whether the player quit, and whether the room refused.</param>
public sealed class LumoClientWithQueue(string id, Action<bool, bool> disConnectedAction) : LumoClientAbstract(id)
{
    private readonly MainThread mainThread = World.Current.MainThread;
    private bool quitCalled;
    private volatile bool rejected;

    public SwitchQueue<GameMessage> MsgQueue { get; } = new();

    public override void Quit()
    {
        quitCalled = true;
        base.Quit();
    }

    protected override void OnRecieveMsg(IEnumerable<GameMessage> messages)
    {
        foreach (var message in messages)
            MsgQueue.Enqueue(message, forceAsync: false);
    }

    protected override void OnStartMove() { }

    protected override void OnRejected(string reason)
    {
        rejected = true;
        logger.Error("加入房间被拒绝：{0}。[{1}]", reason, PlayerName);
    }

    protected override void OnDisconnected() => mainThread.Post(() => disConnectedAction(quitCalled, rejected));
}

/// <summary>Walks for as long as its parent is there.</summary>
public sealed class LumoNPCClient(string id, Engine.Component parent) : LumoNPCClientAbstract(id)
{
    private readonly MainThread mainThread = World.Current.MainThread;

    protected override void OnRecieveMsg(IEnumerable<GameMessage> messages) { }
    protected override void OnDisconnected() { }
    protected override void OnRejected(string reason) => logger.Error("NPC [{0}] 加入房间被拒绝：{1}。", PlayerName, reason);
    protected override void OnStartMove() => mainThread.Post(() => DORandomAI().Forget());

    private async Task DORandomAI()
    {
        while (!parent.IsGone() && PlayerLink is { Status: PlayerLinkStatus.Connected })
        {
            Next();
            await Frame.Wait(ConstSettings.DataSubmitTime);
        }
    }
}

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
