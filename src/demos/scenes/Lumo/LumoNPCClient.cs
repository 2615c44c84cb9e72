using KXFrameWork.Demo.Lumo.SharedData;

namespace KXFrameWork.Demo.Lumo.Client;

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
