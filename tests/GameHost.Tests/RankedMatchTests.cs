/*
 * Plays ranked matches against a running game host from the client's side and checks what the host
 * keeps afterwards: scores, records, replays and access to rooms. Each test enters as a
 * TestPlayer, asks for a match with BeginMatch, and gives the returned room and a uid to a
 * RoomVisitor where the battle itself matters. The visitor queues the calls the room sends, and
 * the test waits for them by name. Results are then read back through the player's client, not
 * through the room.
 */
using System.Collections.Concurrent;
using System.Diagnostics;
using K7;
using KXFrameWork.Net;
using KXFrameWork.RoomService;
using KXFrameWork.Rpc.Impl;
using KXProtoBuf;
using RV58.ServerAPI;

namespace GameHost.Tests;

[Collection(nameof(OneHost))]
public sealed class RankedMatchTests(HostFixture host)
{
    [Fact]
    public async Task A_match_moves_both_scores_once()
    {
        using var player = await TestPlayer.Enter(host.Address);
        await player.Client.CallAsync1("HurryMatches", 10);
        var match = (await player.Client.Expect<MatchResult>().CallAsync0("BeginMatch"))!;
        Assert.Equal(RankReturnCode.MATCH_SUCCESS, match.RtnCode);
        var (uid, rival) = (match.PlayerA!.Uid, match.PlayerB!.Uid);
        // Read before anyone joins the room, since the rival's starting score isn't known in
        // advance and only the difference can be checked.
        var before = await Score(player, rival);

        using var visitor = new RoomVisitor(match.RInfo!, uid);
        var teams = await visitor.Hears<TeamInfo[]>("BattleView.FullSync", 1);
        // Index 0 is the player's own team and index 1 the rival's, which the AI plays; the winner
        // number below follows the same order.
        Assert.Equal([false, true], teams!.Select(team => team.IsAI));
        // He names the other team, and commands his own.
        visitor.Say(SPvpBattleServerAPI.BytesPacker.AutoBattle(1, "1"));
        // Earlier syncs may still show the player's team as not AI, so the predicate skips them
        // until one shows that the order took effect.
        await visitor.Hears<TeamInfo[]>("BattleView.FullSync", 1, now => now.All(team => team.IsAI));
        var winner = await visitor.Hears<int>("BattleView.DoBattleOver");

        // Winner 0 gives 20: the player ends at 1520 and the rival loses 20. Any other winner
        // gives -20: the player ends at 1480 and the rival gains 20.
        var points = winner == 0 ? 20 : -20;
        Assert.Equal(1500 + points, (await player.Client.Expect<RankUser>().CallAsync0("GetOrCreateRankUser"))!.Score);
        Assert.Equal(before - points, await Score(player, rival));
        Assert.Equal(winner == 0 ? 1 : 0, player.Data.GetDailyFlag(DailyTaskNode.WIN_RANK));
        Assert.Equal(200, await player.Client.Expect<int>().CallAsync1("GainDailyMoney", 200));
        // The window shows the second two.
        Assert.All((await player.Client.Expect<List<RankUser>>().CallAsync0("GetTopRankUsers"))!,
            static user => Assert.Equal((user.Win, user.Lose), (user.RealWin, user.RealLose)));
        var record = Assert.Single((await player.Client.Expect<RankListDTO>().CallAsync1("GetRankRecord", 0))!.list!);
        Assert.Equal((winner == 0 ? uid : rival, 1500, 1500 + points), (record.WinnerUid, record.PreScoreA, record.PostScoreA));
        var replay = await player.Client.Expect<RankRecordDTO>().CallAsync1("DownloadRankReplay", record.Id);
        Assert.True(RecordData.Load(replay!.data!).Count > 100);
    }

    [Fact]
    public async Task Only_the_player_with_the_key_comes_in_and_he_may_come_back()
    {
        using var player = await TestPlayer.Enter(host.Address);
        var match = (await player.Client.Expect<MatchResult>().CallAsync0("BeginMatch"))!;
        var (room, uid) = (match.RInfo!, match.PlayerA!.Uid);
        // One visitor has the room's key with a wrong uid, the other the right uid with a wrong
        // key, so each check is tested by itself.
        using var stranger = new RoomVisitor(room, uid + 1);
        using var guesser = new RoomVisitor(room, uid, room.EndPoint!.RoomKey + 1);
        await stranger.Until(PlayerLinkStatus.ConnectRefused);
        await guesser.Until(PlayerLinkStatus.ConnectRefused);

        // The block closes the first link before BeginMatch is called again; the host must then
        // hand back the same room instead of a new one.
        using (var first = new RoomVisitor(room, uid))
            await first.Hears<int>("BattleView.Begin");
        var again = await player.Client.Expect<MatchResult>().CallAsync0("BeginMatch");
        Assert.Equal(room.RoomId, again!.RInfo!.RoomId);
        using var second = new RoomVisitor(again.RInfo, uid);
        // The sync is awaited first because Hears drops what it passes over: waiting for Begin
        // first would throw away a sync queued ahead of it.
        await second.Hears<TeamInfo[]>("BattleView.FullSync", 1);
        await second.Hears<int>("BattleView.Begin");
    }

    [Fact]
    public async Task Who_doesn_t_come_gets_another_match()
    {
        using var player = await TestPlayer.Enter(host.Address);
        await player.Client.CallAsync1("HurryMatches", 100);
        var missed = (await player.Client.Expect<MatchResult>().CallAsync0("BeginMatch"))!.RInfo!;
        // No visitor joins, so the wait ends only when the host itself drops the room.
        while (Host.Current.Matches.Rooms.Any(room => room.RoomId == missed.RoomId))
            await Task.Delay(50);
        await player.Client.CallAsync1("HurryMatches", 1);
        Assert.NotEqual(missed.RoomId, (await player.Client.Expect<MatchResult>().CallAsync0("BeginMatch"))!.RInfo!.RoomId);
    }

    [Theory]
    [InlineData(false)]
    [InlineData(true)]
    public async Task Who_closes_the_game_in_a_match_has_lost_it(bool byForce)
    {
        // A host of its own, as stopping the shared one would disturb the other tests.
        using var game = new HostProcess();
        await game.Start();
        using var player = await TestPlayer.Enter(game.Address, isPatient: true);
        var match = (await player.Client.Expect<MatchResult>().CallAsync0("BeginMatch"))!;
        // Begin must be heard before the host stops, so that the battle is under way; the visitor
        // has closed its link by then.
        using (var visitor = new RoomVisitor(match.RInfo!, match.PlayerA!.Uid))
            await visitor.Hears<int>("BattleView.Begin");
        if (byForce)
            game.Kill();
        else
            await game.Close();
        await game.Start();
        // 1500 less 20 for a loss, read from the restarted host, whether it was killed or closed
        // in order.
        Assert.Equal(1480, (await player.Client.Expect<RankUser>().CallAsync0("GetOrCreateRankUser"))!.Score);
    }

    [Fact]
    public async Task The_masters_fight_each_day_for_who_learns_by_watching()
    {
        using var player = await TestPlayer.Enter(host.Address);
        var records = (await player.Client.Expect<RankListDTO>().CallAsync1("GetTopRankRecord", 0))!;
        Assert.All(records.list!, match => Assert.DoesNotContain(player.AtHost.Uid, (int[])[match.UidA, match.UidB]));
        var newest = records.list![0];
        Assert.True(records.users!.ContainsKey(newest.UidA) && records.users.ContainsKey(newest.UidB));
        var replay = await player.Client.Expect<RankRecordDTO>().CallAsync1("DownloadRankReplay", newest.Id);
        Assert.InRange(RecordData.Load(replay!.data!).Last().F, 5_000, 600_000);
        Assert.Equal(newest.Id, (await player.Client.Expect<RankListDTO>().CallAsync1("GetTopRankRecord", 0))!.list![0].Id);
    }

    /// <summary>
    /// Single throws if the uid is missing from the top list or stands there twice.
    /// </summary>
    private static async Task<int> Score(TestPlayer player, int uid) =>
        (await player.Client.Expect<List<RankUser>>().CallAsync0("GetTopRankUsers"))!.Single(user => user.UID == uid).Score;
}

/// <summary>A player in a room, who hears what it tells him.</summary>
internal sealed class RoomVisitor : IDisposable
{
    private static readonly TimeSpan patience = TimeSpan.FromSeconds(40);

    private readonly ConcurrentQueue<(string Method, object?[] Args)> heard = [];
    private readonly IPlayerLinkClientSync link;

    static RoomVisitor() => DorrinContext.Default.AddAssemblies("RoomVisitor", typeof(K7.TeamInfo).Assembly);

    public RoomVisitor(RoomInfo room, int uid, uint? key = null)
    {
        link = KCPClientFactory.CreateSync((uint)uid, "", Hear);
        ((IHasLazyInterval)link).LazyIntervalSeconds = 10;
        // Without a key the room's own is sent; a given key replaces it, which lets a test knock
        // with a wrong one.
        link.Connect(
            room.EndPoint!.KXNetServerEndPoint!, 1,
            RoomClientHandShakeData.GetBytes(key ?? room.EndPoint.RoomKey, DirectProtoBufTools.Serialize(new RoomPlayerInfo { Uid = uid })), null, null);
    }

    public IEnumerable<PlayerLinkStatus> Statuses => link.StatusHistory;

    public void Say(byte[] call) => link.Send(DirectProtoBufTools.Serialize(new MethodMessage { Data = call }), backGround: false);

    /// <summary>The next call of this name. Others before it are forgotten.</summary>
    public async Task<T?> Hears<T>(string method, int argument = 0, Func<T, bool>? that = null)
    {
        // Calls behind the match stay queued for the next Hears. With no predicate, null != false
        // holds and the first value of type T is taken. A dead link ends the wait before the 40
        // seconds are up.
        for (var time = Stopwatch.StartNew(); time.Elapsed < patience && !link.Status.IsDead(); await Task.Delay(10))
            while (heard.TryDequeue(out var call))
                if (call.Method == method && call.Args[argument] is T value && that?.Invoke(value) != false)
                    return value;
        throw new TimeoutException($"Nobody said {method}; {string.Join(", ", Statuses)}");
    }

    public async Task Until(PlayerLinkStatus status)
    {
        // Looks through the whole history, so a status the link has already left still counts.
        for (var time = Stopwatch.StartNew(); !Statuses.Contains(status); await Task.Delay(10))
            Assert.True(time.Elapsed < patience, string.Join(", ", Statuses));
    }

    public void Dispose() => link.CloseGracefully();

    private void Hear(IPlayerLink from, byte[] data, int offset, int size)
    {
        if (DirectProtoBufTools.Deserialize<RoomMsgBase>(data, offset, size) is not MethodMessage { Data: { } packed })
            return;
        using var call = ParsedCall.Take(null);
        Assert.True(RpcService.Parse(call, packed, [], [], needRunner: false), call.ErrorText);
        // ToArray takes the arguments out before the using disposes the call at the end of the
        // method.
        heard.Enqueue((call.Method, call.Args.ToArray()));
    }
}
