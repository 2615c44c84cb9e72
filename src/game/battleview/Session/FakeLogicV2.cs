using System.Diagnostics;
using K7.BattleSystem;
using KXFrameWork.Rpc;

namespace K7.Battle.FakeBattleServer;

/// <summary>Takes the place of a battle server in this process: the battle, the player's way into it, and what comes out of it.</summary>
public sealed class FakeLogicV2 : KXSingleton<FakeLogicV2>
{
    private const int FRAME_TIME = 40;
    private static readonly IKXLogger _logger = KXLogManager.GetLogger(nameof(FakeLogicV2));

    private readonly Stopwatch _stopwatch = Stopwatch.StartNew();
    private FakeAgentV2? _agent;
    private BattleTask? _battleTask;
    private SPvpBattleServerAgent? _battleAgent;

    /// <summary>A new battle in place of the one before.</summary>
    public void Init()
    {
        BattleLogger.Init();
        _battleTask = new(clock: World.CurrentOrNull?.Time.Clock);
        _battleAgent = new(_battleTask);
    }

    public void SetAgent(FakeAgentV2 agent) => _agent = agent;

    /// <summary>Null before the first battle.</summary>
    public BattleTask? GetBattleTask() => _battleTask;

    /// <summary>Something that the player does, at once.</summary>
    public void ProcessClientMessage(byte[] data)
    {
        var answer = PackedMethodExecutor.Invoke(data, _battleAgent);
        if (answer.Code != ErrorCode.Success)
            _logger.Error("房间收到的方法[{0}]调用失败 {1} {2}", answer.Runner, answer.Code, answer.Text);
        else if (answer.Result.HasValue)
            throw new AppCodeBugException("方法[{0}]不是void".f(answer.Runner));
    }

    public void SendPackedMethod(byte[] data, int sendTo) => _agent?.OnReceiveMsg(data);

    /// <summary>Hands on what the battle has to tell.</summary>
    public void FrameLogic() => Hand(_battleTask!, _agent!.MsgQueue!);

    public void EditorPause() => _battleTask?.EditorPause();
    public void EditorResume() => _battleTask?.EditorResume();

    /// <summary>Hands on until the battle has stopped. One that is started anew has a loop and a queue of its own.</summary>
    public async Task Update()
    {
        var (task, screen) = (_battleTask!, _agent!.MsgQueue!);
        while (task.IsBegin())
        {
            var began = _stopwatch.ElapsedMilliseconds;
            Hand(task, screen);
            await Frame.WaitUnscaled(Math.Max(0, FRAME_TIME - (_stopwatch.ElapsedMilliseconds - began)) / 1000f);
        }
        // The end is among the last calls. A frame that took long may have missed them.
        Hand(task, screen);
    }

    private static void Hand(BattleTask task, SwitchQueue<byte[]> screen)
    {
        task.ClientMsgQueue.Switch();
        while (!task.ClientMsgQueue.Empty())
            screen.Enqueue(task.ClientMsgQueue.Dequeue(), false);
    }
}
