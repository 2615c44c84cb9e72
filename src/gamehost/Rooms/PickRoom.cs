using System.Threading.Channels;
using Calls = RV58.ClientAPI.SPvpMatchClientAPI.BytesPacker;

namespace GameHost.Rooms;

/// <summary>In which a player and the computer choose their cards in turns, before they fight with them.</summary>
/// <param name="likes">The cards that the computer would rather have.</param>
/// <param name="speed">Of the computer.</param>
/// <param name="fight">Opens the room for the battle.</param>
internal sealed class PickRoom(RoomInfo info, IReadOnlyCollection<string> likes, float speed, Random random, Func<BanPick, Task<MatchResult>> fight)
    : Room(info.CreatorUid, calls)
{
    private static readonly RoomCalls calls = new(typeof(SPvpMatchServerAgent));
    private static readonly TimeSpan
        waitForPlayer = TimeSpan.FromMinutes(1), thinking = TimeSpan.FromSeconds(1.5), waitForGoodbye = TimeSpan.FromSeconds(20),
        late = TimeSpan.FromSeconds(1);

    private readonly Channel<Action> asked = Channel.CreateUnbounded<Action>();
    private readonly RoomPlayerInfo player = info.Players![0], rival = info.Players[1];
    private readonly BanPick cards = new(info.Players![0], info.Players[1]);
    private DateTime until = DateTime.UtcNow + waitForPlayer;
    private bool hasBegun, hasChosen, isClosed;

    protected override object Agent => field ??= new SPvpMatchServerAgent(this);

    /// <summary>Actions of players and choices of the computer never meet.</summary>
    public void Ask(Action action) => asked.Writer.TryWrite(action);

    public override async Task Run()
    {
        while (!isClosed)
        {
            var left = until - DateTime.UtcNow;
            using var patience = new CancellationTokenSource(left > TimeSpan.Zero ? left : TimeSpan.Zero);
            try
            {
                (await asked.Reader.ReadAsync(patience.Token))();
            }
            catch (OperationCanceledException)
            {
                RunOutOfTime();
            }
            if (hasChosen || !cards.IsOver)
                continue;
            hasChosen = true;
            until = DateTime.UtcNow + waitForGoodbye;
            var match = await fight(cards);
            Tell(Calls.EnterBattleRoom(match.RInfo, match.TeamA, match.TeamB));
        }
    }

    public void ChangeReady()
    {
        player.IsReady = !player.IsReady;
        Tell(Calls.RefreshRoom(info));
    }

    public void Begin()
    {
        if (hasBegun)
            return;
        hasBegun = true;
        Tell(Calls.SwitchToBPStage(cards.Info));
        StartTurn();
    }

    public void Take(string card)
    {
        if (hasBegun)
            Take(player.Uid, card);
    }

    public void TakeOrb(string uuid) => cards.Info.UserA_PickOrbUUID = uuid;
    public void Say(string text) => Tell(Calls.ShowChat(text));
    public void Close() => isClosed = true;

    protected override void Come() => Ask(() =>
    {
        if (hasBegun)
            Tell(Calls.RefreshBPPanel(cards.Info));
    });

    private void Take(int uid, string card)
    {
        if (!cards.Take(uid, card))
            return;
        Tell(Calls.RefreshBPPanel(cards.Info));
        if (!cards.IsOver)
            StartTurn();
    }

    private void StartTurn() => until = DateTime.UtcNow
        + (cards.Uid == rival.Uid ? thinking / speed : TimeSpan.FromSeconds(cards.Info.config.ExpireTime) + late);

    private void RunOutOfTime()
    {
        if (hasBegun && !cards.IsOver && cards.Uid == rival.Uid)
            Take(rival.Uid, Choose());
        else
        {
            Tell(Calls.ForceQuitRoom(RankReturnCode.BANPICK_TIMEOUT));
            Close();
        }
    }

    private string Choose()
    {
        var mine = cards.Offered(rival.Uid).Except(cards.Heroes(rival.Uid)).Except(cards.Skills(rival.Uid)).ToList();
        // He bans none of those that he wants to have.
        var wanted = mine.Where(card => likes.Contains(card) != cards.IsBan).ToList();
        var from = wanted.Count > 0 ? wanted : mine;
        return from[random.Next(from.Count)];
    }
}

/// <summary>What a player can ask of the room in which he chooses his cards.</summary>
[KXService(noGlobal: true)]
internal sealed class SPvpMatchServerAgent(PickRoom room)
{
    [KXRPCLong]
    public void DoChangeReady() => room.Ask(room.ChangeReady);

    [KXRPCLong]
    public void DoBeginBP() => room.Ask(room.Begin);

    [KXRPCLong]
    public void PickCard(string card) => room.Ask(() => room.Take(card));

    [KXRPCLong]
    public void PickOrb(string uuid) => room.Ask(() => room.TakeOrb(uuid));

    [KXRPCLong]
    public void DoChat(string msg) => room.Ask(() => room.Say(msg));

    [KXRPCLong]
    public void DoQuit() => room.Ask(room.Close);
}
