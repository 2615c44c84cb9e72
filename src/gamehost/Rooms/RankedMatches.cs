using System.Collections.Concurrent;
using Microsoft.Data.Sqlite;
using Scripts.GUI.Logic;

namespace GameHost.Rooms;

/// <summary>The ranked matches of this machine's players, each against the computer: their rooms, and their results.</summary>
public sealed class RankedMatches(Host host) : IDisposable
{
    private static readonly IKXLogger logger = KXLogManager.GetLogger("RankedMatches");

    /// <summary>For a link to be closed in order.</summary>
    private static readonly TimeSpan farewell = TimeSpan.FromSeconds(2);

    private static readonly TimeSpan search = TimeSpan.FromSeconds(2);

    private readonly ConcurrentDictionary<Room, RoomInfo> rooms = [];
    private readonly ConcurrentDictionary<int, MatchResult> battles = [];
    private readonly ConcurrentDictionary<int, object> searches = [];
    private readonly Lock opening = new();
    private int lastId;

    /// <summary>The speed of battles, and of the computer when it chooses. Only developers change it.</summary>
    public float Speed { get; set; } = 1;

    public IEnumerable<RoomInfo> Rooms => rooms.Values;

    public void Dispose()
    {
        foreach (var (room, _) in rooms)
            room.Dispose();
    }

    /// <param name="begin">Opens the match when its time has come.</param>
    internal async void Search(int uid, Func<MatchResult> begin, Action<MatchResult> found)
    {
        var id = new object();
        if (!searches.TryAdd(uid, id))
            return;
        await Task.Delay(search);
        if (!searches.TryRemove(new(uid, id)))
            return;
        MatchResult match;
        try
        {
            match = begin();
        }
        catch (Exception e)
        {
            logger.Error(e, "房间无法打开");
            match = new() { RtnCode = RankReturnCode.MATCH_ERROR };
        }
        found(match);
    }

    /// <returns>False when nobody searches, or somebody was found.</returns>
    internal bool StopSearch(int uid) => searches.TryRemove(uid, out _);

    /// <summary>The battle that a player left, if it goes on.</summary>
    public MatchResult? Running(int uid) => battles.GetValueOrDefault(uid);

    /// <returns>A new battle, or the one that the player is in already.</returns>
    internal MatchResult Fight(RoomPlayerInfo player, RoomPlayerInfo rival, ExtraRoomInfo? terms = null)
    {
        lock (opening)
        {
            if (Running(player.Uid) is { } other)
                return other;
            var room = new BattleRoom(player.Uid, player.Data!, rival.Data!, Speed,
                begun: () => Write(() => RankedResult.Expect(host, player, rival)),
                ended: (winner, replay) =>
                {
                    battles.TryRemove(player.Uid, out _);
                    return Write(() => RankedResult.Count(host, player, rival, winner, replay));
                });
            var info = Describe("论剑", player, rival);
            info.Extra = terms;
            return battles[player.Uid] = new()
            {
                RtnCode = RankReturnCode.MATCH_SUCCESS, PlayerA = player, PlayerB = rival, TeamA = player.Data, TeamB = rival.Data,
                RInfo = Open(room, info),
            };
        }
    }

    /// <summary>Waits until there is room on the disk.</summary>
    private async Task Write(Func<Task> write)
    {
        while (true)
        {
            try
            {
                await write();
                return;
            }
            catch (SqliteException e) when (host.Database.IsFull)
            {
                logger.Warn(e, "比赛结果暂时无法保存");
            }
            await Task.Delay(TimeSpan.FromSeconds(1));
        }
    }

    /// <summary>Both choose among the cards that they bring, and fight with them.</summary>
    /// <param name="likes">Cards that the rival would rather have.</param>
    internal RoomInfo Choose(RoomPlayerInfo player, RoomPlayerInfo rival, IReadOnlyCollection<string> likes, ExtraRoomInfo terms)
    {
        // Nobody sits in two of them.
        foreach (var other in rooms.Where(open => open.Value.CreatorUid == player.Uid).Select(open => open.Key).OfType<PickRoom>())
            other.Ask(other.Close);
        var info = Describe("论剑点将", player, rival);
        info.Extra = terms;
        return Open(new PickRoom(info, likes, Speed, host.Random, async cards =>
        {
            player.Data = Chosen(player, cards);
            rival.Data = Chosen(rival, cards);
            await AddOrb(player, cards.Info.UserA_PickOrbUUID);
            return Fight(player, rival, terms);
        }), info);
    }

    private static ClientTeamInfo Chosen(RoomPlayerInfo player, BanPick cards) => new()
    {
        TeamId = player.Index, IsAI = player.Data!.IsAI, TeamLevel = player.Data.TeamLevel,
        Roles = player.Data.Roles.FindAll(role => cards.Heroes(player.Uid).Contains(role.RoleKey!)),
        Cards = player.Data.Cards.FindAll(card => cards.Skills(player.Uid).Contains(card.CardKey!)),
    };

    private async Task AddOrb(RoomPlayerInfo player, string? uuid)
    {
        // Nobody else looks at players meanwhile.
        using var turn = await Turn.Begin(host, null);
        if (uuid is null || host.Players.Find(player.Uid)?.Data is not { } data || !data.RankSynchroOrbs.Contains(uuid) || data.GetSynchroOrbsByUuid(uuid) is not { } orb)
            return;
        var team = player.Data!;
        team.Roles.ForEach(role => role.Level += orb.GetAmplifyCardValue(role.RoleKey!));
        team.Cards.ForEach(card => card.Level += orb.GetAmplifyCardValue(card.CardKey!));
        team.ValueDict = BattleFactoryServer.GetOrbEffect(orb);
        turn.Commit(-1, nameof(AddOrb), null);
    }

    private RoomInfo Describe(string name, RoomPlayerInfo player, RoomPlayerInfo rival) => new()
    {
        RoomId = Interlocked.Increment(ref lastId), RoomName = name, CreatorUid = player.Uid, CreatorName = player.Name,
        Players = [player, rival], PlayerCount = 2, RoomCapacity = 2,
    };

    private RoomInfo Open(Room room, RoomInfo info)
    {
        (info.RoomLogicPk, info.EndPoint) = (room.GetType().Name, room.Open());
        rooms[room] = info;
        Keep(room, info);
        return info;
    }

    private async void Keep(Room room, RoomInfo info)
    {
        try
        {
            await room.Run();
        }
        catch (Exception e)
        {
            logger.Error(e, "房间异常关闭");
        }
        // Nobody is sent into a room that is about to close.
        foreach (var battle in battles.Where(battle => battle.Value.RInfo == info))
            battles.TryRemove(battle);
        await Task.Delay(farewell);
        rooms.TryRemove(room, out _);
        room.Dispose();
    }
}
