using System.Diagnostics;
using GameHost.Services;
using KXFrameWork.Scut.RPC;
using RV58.Bean;

namespace GameHost.Tests;

/// <summary>Players whose clients send what the game never does.</summary>
[Collection(nameof(OneHost))]
public sealed class CheatTests(HostFixture host)
{
    [Fact]
    public async Task Only_who_has_a_chest_opens_it()
    {
        using var player = await TestPlayer.Enter(host.Address);
        var row = Item.GetItem("RogueLike货币")!;
        var before = (row.type, row.quality);
        (row.type, row.quality) = ((int)ItemType.Chest, 1);
        try
        {
            Assert.Equal(0, await player.Client.Expect<int>().CallAsync1("GetTimeBox", row.key));
            await player.Client.Expect<int>().CallAsync2("AddItemForTest", row.key, 1);
            Assert.Equal(1, await player.Client.Expect<int>().CallAsync1("GetTimeBox", row.key));
            Assert.Equal(0, await player.Client.Expect<int>().CallAsync1("GetTimeBox", row.key));
            Assert.Equal((0, 1), (player.Data.GetItemCount(row.key!), player.Data.TimeBoxList.Count));
        }
        finally
        {
            (row.type, row.quality) = before;
        }
    }

    [Fact]
    public async Task Nobody_fights_several_ranked_matches_at_once()
    {
        using var player = await TestPlayer.Enter(host.Address);
        var first = await Choose();
        var second = await Choose();
        Assert.Equal((ServerCode.OK, ServerCode.OK), (first.Code, second.Code));
        for (var time = Stopwatch.StartNew(); Host.Current.Matches.Rooms.Any(room => room.RoomId == first.RoomId); await Task.Delay(50))
            Assert.True(time.Elapsed < TimeSpan.FromSeconds(20));
        Assert.Contains(Host.Current.Matches.Rooms, room => room.RoomId == second.RoomId);
        Assert.Equal(RankReturnCode.MATCH_SUCCESS, (await player.Client.Expect<MatchResult>().CallAsync0("BeginMatch")).RtnCode);
        Assert.NotEqual(ServerCode.OK, (await Choose()).Code);

        Task<SMsgCreateSpvpRoom> Choose() => player.Client.Expect<SMsgCreateSpvpRoom>().CallAsync1("CreateSPvpMatchRoom", new CMsgCreateSpvpRoom());
    }

    [Fact]
    public async Task Orders_that_nobody_pays_leave_nothing_behind()
    {
        using var player = await TestPlayer.Enter(host.Address);
        for (var i = 0; i < 3; i++)
            Assert.NotEqual("", await player.Client.Expect<string>().CallAsync2("CreateTransactionId", "基础商店", "祈福灵珠"));
        Assert.Single(Host.Current.Records.All<Transaction>(player.AtHost.Uid));
    }

    [Fact]
    public async Task Who_saves_a_huge_journey_again_and_again_fills_no_disk()
    {
        using var player = await TestPlayer.Enter(host.Address);
        using var deaf = await player.Deaf(host.Address);
        for (var i = 0; i < 100; i++)
            await deaf.CallAsync2("SaveRoguelikeRuntimeData", "yuchi", i + new string('x', 500_000));
        await Host.Current.Gate.WaitAsync();
        var kept = Host.Current.Database.Value<long>("SELECT SUM(LENGTH(diff)) FROM operation WHERE uid = $uid", player.AtHost.Uid);
        Host.Current.Gate.Release();
        Assert.InRange(kept, 0, 20_000_000);
        await player.Client.CallAsync1("AddKeyPiece", 7);
        Assert.Equal(7, player.AtHost.KeyPiece);
    }

    [Fact]
    public async Task A_call_that_never_ends_leaves_the_players_to_the_next_host()
    {
        using var game = new HostProcess();
        await game.Start();
        var player = await TestPlayer.Enter(game.Address);
        _ = player.Client.Expect<Boxed<int, int>>().CallAsync3("MWDevTest_LongCall_NeedAuth", "", 0, 60_000).ContinueWith(static _ => { }, TaskScheduler.Default);
        await Task.Delay(500);
        await game.Close().WaitAsync(TimeSpan.FromSeconds(30));
        await game.Start();
        (await TestPlayer.Enter(game.Address)).Dispose();
    }
}
