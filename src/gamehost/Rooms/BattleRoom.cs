using System.Diagnostics;
using K7.BattleSystem;
using K7.BattleSystem.Utility;
using Calls = K7.ClientAPI.SPvpBattleClientAPI.BytesPacker;

namespace GameHost.Rooms;

/// <summary>Runs a ranked battle. While the player is away his team fights by itself.</summary>
/// <param name="begun">The player has come: from then on he can lose.</param>
/// <param name="ended">Gets the team that won, and the replay, before the player hears of it.</param>
internal sealed class BattleRoom(
    int uid, ClientTeamInfo left, ClientTeamInfo right, float speed, Func<Task> begun, Func<int, byte[], Task> ended) : Room(uid, calls)
{
    private const int OwnTeam = 0;

    private static readonly RoomCalls calls = new(typeof(SPvpBattleServerAgent));
    private static readonly TimeSpan
        frame = TimeSpan.FromMilliseconds(40), countdown = TimeSpan.FromSeconds(3), longest = TimeSpan.FromMinutes(10),
        waitForPlayer = TimeSpan.FromMinutes(1), waitForStragglers = TimeSpan.FromSeconds(20);

    private readonly BattleTask task = new();
    private readonly TaskCompletionSource arrived = new(TaskCreationOptions.RunContinuationsAsynchronously);
    private volatile bool isNew;
    private bool hasBegun, isCounted, isAway, playedByItself;

    protected override object Agent => field ??= new SPvpBattleServerAgent(task, OwnTeam);

    /// <summary>When the player never comes, nothing has happened.</summary>
    public override async Task Run()
    {
        await BattleAssetLoader.InitASync();
        if (await Task.WhenAny(arrived.Task, Task.Delay(waitForPlayer / speed)) != arrived.Task)
            return;
        await begun();
        task.PrepareBattleField();
        task.PrepareBattle(left, right);
        task.ReadyBattle("BattlePvp", null, false);
        task.TestTimeScale(speed, true);
        for (var time = Stopwatch.StartNew(); !task.IsStoped; await Task.Delay(frame))
        {
            if (!hasBegun && time.Elapsed > countdown)
            {
                hasBegun = true;
                task.StartBattle();
            }
            if (time.Elapsed > longest)
                task.Battle.ForceBattleOver(false);
            await HandOn();
        }
        // Who was away at the end may come back to see it.
        for (var time = Stopwatch.StartNew(); time.Elapsed < waitForStragglers; await Task.Delay(frame))
            await HandOn();
    }

    public override void Dispose()
    {
        task.StopBattle(-1);
        base.Dispose();
    }

    protected override void Come()
    {
        isNew = true;
        arrived.TrySetResult();
        if (isAway)
            Command(byItself: playedByItself);
        isAway = false;
    }

    protected override void Leave()
    {
        playedByItself = Command(byItself: true);
        isAway = true;
    }

    /// <returns>How it was before.</returns>
    private bool Command(bool byItself)
    {
        lock (task.Gate)
        {
            if (task.Battle?.TeamHelper.GetTeam(OwnTeam) is not { } team)
                return false;
            var before = team.IsAI;
            team.IsAI = byItself;
            return before;
        }
    }

    private async Task HandOn()
    {
        if (isNew)
        {
            isNew = false;
            Introduce().ForEach(Tell);
        }
        var calls = task.ClientMsgQueue;
        calls.Switch();
        if (task.Battle.Winner is { } winner && !isCounted)
        {
            isCounted = true;
            await ended(winner, Replay());
        }
        while (!calls.Empty())
            Tell(calls.Dequeue());
    }

    /// <summary>All that somebody has to know who sees the battle for the first time, or missed a part of it.</summary>
    private List<byte[]> Introduce()
    {
        lock (task.Gate)
        {
            var battle = task.Battle;
            List<byte[]> calls =
            [
                Calls.FullSync(
                    BattleInfoUtility.GetBfFullInfo(battle), BattleInfoUtility.GetTeamFullInfos(battle),
                    BattleInfoUtility.GetRoleFullInfos(battle), BattleInfoUtility.GetCardFullInfos(battle)),
                Calls.Ready(OwnTeam),
            ];
            if (hasBegun)
                calls.Add(Calls.Begin(OwnTeam));
            if (isCounted)
                calls.Add(Calls.DoBattleOver(battle.Winner!.Value, battle.StatisticsSystem.CreateStatisticsInfo()));
            return calls;
        }
    }

    private byte[] Replay()
    {
        lock (task.Gate)
            return DirectProtoBufTools.Serialize(task.GetRecordData()!.Data);
    }
}
