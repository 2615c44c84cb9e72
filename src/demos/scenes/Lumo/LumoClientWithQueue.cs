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
