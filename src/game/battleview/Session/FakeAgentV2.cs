/*
 * Stands in for a room by running the battle through FakeLogicV2. Each start goes through Prepare,
 * which makes a new task and queue, and then leaves FakeLogicV2.Update running to carry the
 * battle's calls into that queue. Update here, called from outside, plays them on the BattleView.
 * The player's calls go the other way without a queue, straight into the battle.
 */
using K7.BattleGUI;
using K7.BattleSystem;
using K7.BattleSystem.ServerShared;
using K7.ClientAPI;
using KXFrameWork.Rpc;
using RV58.Server.Shared;

namespace K7.Battle.FakeBattleServer;

/// <summary>Runs battles in this process, with the calls that a room server would send.</summary>
public sealed class FakeAgentV2 : IBattleAgentV2
{
    /// <summary>Between the sight of the field and the first blow.</summary>
    private const float Countdown = 3;

    private static readonly IKXLogger _logger = KXLogManager.GetLogger(nameof(FakeAgentV2));

    /// <summary>Calls for the screen. Each battle has a queue of its own, so nothing of an earlier one comes late.</summary>
    public SwitchQueue<byte[]>? MsgQueue { get; private set; }

    public void InitRoom(RoomInfo info, RoomPlayerInfo pInfo) { }

    public void SendPackedMethod(byte[] data) => FakeLogicV2.Instance.ProcessClientMessage(data);

    public bool IsConnected() => true;

    public void Quit() => FakeLogicV2.Instance.GetBattleTask()?.StopBattle(-1);

    public void OnReceiveMsg(byte[] data) => MsgQueue?.Enqueue(data, false);

    public void Update()
    {
        // Until there is a screen, calls stay queued and keep their order.
        if (MsgQueue is not { } queue || BattleView.I is not { } screen)
            return;
        queue.Switch();
        while (!queue.Empty())
        {
            var answer = PackedMethodExecutor.Invoke(queue.Dequeue(), screen);
            // A call that reports failure is only logged, so those behind it still run.
            if (answer.Code != ErrorCode.Success)
                _logger.Error("房间收到的方法[{0}]调用失败 {1} {2}", answer.Runner, answer.Code, answer.Text);
            else if (answer.Result.HasValue)
                _logger.Error("程序编写错误，方法[{0}]不是void", answer.Runner);
        }
    }

    public async Task StartBattle(string bfKey, int battleType, ClientTeamInfo? leftTeamInfo, ClientTeamInfo? rightTeamInfo, string? param)
    {
        var task = await Prepare();
        // A missing right team becomes team 1, played by the AI; a missing left one is merely
        // empty.
        task.PrepareBattle(leftTeamInfo ?? new(), rightTeamInfo ?? new() { TeamId = 1, IsAI = true });
        task.ReadyBattle(bfKey, param, false);
        // Not awaited, since it lasts as long as the battle. It picks up task and queue before its
        // first wait, so a later battle can't divert it.
        _ = FakeLogicV2.Instance.Update().CatchAndLog();
        await Frame.Wait(Countdown);
        // The battle may have been stopped during the countdown.
        if (task.IsBegin())
            task.StartBattle();
    }

    /// <param name="controlTeamId">The side from which it is watched.</param>
    public async Task PlayRecord(byte[] recordData, int controlTeamId)
    {
        var task = await Prepare();
        task.PlayRecord(recordData);
        // Queued before the loop starts, so the screen gets it ahead of the record's own calls.
        OnReceiveMsg(SPvpBattleClientAPI.BytesPacker.Begin(controlTeamId));
        _ = FakeLogicV2.Instance.Update().CatchAndLog();
    }

    /// <summary>The battle that tests itself.</summary>
    public async Task StartUnitTest()
    {
        var task = await Prepare();
        task.ReadyBattle("UnitTest", "", true);
        task.Battle.IsServerOnly = true;
        task.Battle.IsEnableRoleAI = false;
        new BattleUnitTestSystem(task.Battle).StartUnitTest();
        _ = FakeLogicV2.Instance.Update().CatchAndLog();
    }

    private async Task<BattleTask> Prepare()
    {
        // Task, queue and agent must be in place before FakeLogicV2.Update reads them, and the
        // field is prepared only once the battle assets are loaded.
        FakeLogicV2.Instance.Init();
        MsgQueue = new();
        FakeLogicV2.Instance.SetAgent(this);
        await Frame.Until(() => BattleAssetLoader.Inited);
        var task = FakeLogicV2.Instance.GetBattleTask()!;
        task.PrepareBattleField();
        return task;
    }
}
