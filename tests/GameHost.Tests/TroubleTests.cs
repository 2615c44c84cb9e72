using GameHost.Players;

namespace GameHost.Tests;

/// <summary>Disks that are full, and saves that can't be read: the players go on.</summary>
[Collection(nameof(OneHost))]
public sealed class TroubleTests(HostFixture host)
{
    [Fact]
    public async Task Who_finds_the_disk_full_waits_until_there_is_room()
    {
        using var player = await TestPlayer.Enter(host.Address, isPatient: true);
        using var other = await TestPlayer.Enter(host.Address);
        var (database, before) = (Host.Current.Database, player.Data.Money);
        Assert.Equal(0, await player.Client.Expect<int>().CallAsync0("GatherIdleMoney"));

        await Set("PRAGMA max_page_count = 1");
        var writing = Task.Run(async () =>
        {
            for (var i = 0; i < 200; i++)
            {
                await player.Client.Expect<CommonRetCode>().CallAsync2("SetKeyValues", "diary" + i, new string('x', 256));
                await player.Client.Expect<CommonMsgDTO>().CallAsync1("GetMoneyForTest", 1);
            }
        });
        while (!database.IsFull)
            await Task.Delay(10);
        Assert.Equal(other.Data.Gold, await other.Client.Expect<int>().CallAsync0("QueryGold"));
        Assert.False(writing.IsCompleted);

        await Set("PRAGMA max_page_count = 1000000");
        await writing;
        Assert.Equal((before + 200, before + 200), (player.Data.Money, player.AtHost.Money));

        async Task Set(string limit)
        {
            await Host.Current.Gate.WaitAsync();
            database.Value<long>(limit);
            Host.Current.Gate.Release();
        }
    }

    [Fact]
    public async Task A_save_that_nobody_can_read_stops_nobody_else()
    {
        using var player = await TestPlayer.Enter(host.Address);
        using var other = await TestPlayer.Enter(host.Address);
        Host.Current.Database.Execute("UPDATE player SET save = '{broken' WHERE uid = $uid", player.AtHost.Uid);
        Host.Current.Players.Forget();
        await Assert.ThrowsAnyAsync<Exception>(() => player.Client.Expect<int>().CallAsync0("QueryGold"));
        await other.Client.CallAsync1("AddKeyPiece", 2);
        Assert.Equal(2, other.AtHost.KeyPiece);
    }
}

/// <summary>A host that dies at any moment: whatever was answered has happened, once.</summary>
[Collection(nameof(OneHost))]
public sealed class KillTests(HostFixture host)
{
    // Each takes a start of the host; fifty were tried.
    private const int Kills = 5;

    [Fact]
    public async Task Somebody_s_first_day_is_copied_too()
    {
        Assert.NotEmpty(host.Address);
        using var first = new HostProcess();
        await first.Start();
        using (var player = await TestPlayer.Enter(first.Address))
            await first.Close();
        File.Delete(Path.Combine(first.Folder, "host.db"));
        using var restored = HostDatabase.Open(first.Folder);
        Assert.Single(new PlayerFile(restored).All());
    }

    [Theory]
    [InlineData(1)]
    [InlineData(2)]
    public async Task Nothing_is_lost_or_paid_twice_while_the_host_is_killed(int seed)
    {
        Assert.NotEmpty(host.Address);
        Random random = new(seed), when = new(-seed);
        using var killed = new HostProcess();
        await killed.Start();
        using var player = await TestPlayer.Enter(killed.Address, isPatient: true);
        var data = player.Data;
        var (money, keys, cards) = (data.Money, data.KeyPiece, Cards());

        var calls = 0;
        var killing = Kill();
        for (; !killing.IsCompleted; Interlocked.Increment(ref calls))
        {
            switch (random.Next(3))
            {
                case 0:
                    var gain = random.Next(1, 3000);
                    Assert.Equal(CommonRetCode.Success, (await player.Client.Expect<CommonMsgDTO>().CallAsync1("GetMoneyForTest", gain)).RetCode);
                    money += gain;
                    break;
                case 1:
                    await player.Client.CallAsync1("AddKeyPiece", 7);
                    keys += 7;
                    break;
                default:
                    var id = await player.Client.Expect<string>().CallAsync2("CreateTransactionId", "基础商店", "10");
                    var bought = await player.Client.Expect<BuyShopItemResult>().CallAsync4("BuyShopItem", "基础商店", "10", 1, id!);
                    Assert.Equal(money >= 800, bought.RetCode == ShopRetCode.Success);
                    if (bought.RetCode == ShopRetCode.Success)
                        (money, cards) = (money - 800, cards + 1);
                    break;
            }
        }
        await killing;
        Assert.Equal((money, keys, cards), (data.Money, data.KeyPiece, Cards()));
        await player.Load();
        Assert.Equal((money, keys, cards), (player.Data.Money, player.Data.KeyPiece, Cards()));

        int Cards() => player.Data.GameCards.Find(card => card.Key == "mingjin")?.Count ?? 0;

        async Task Kill()
        {
            for (var i = 0; i < Kills; i++)
            {
                // In the middle of one of the next calls.
                for (var last = Volatile.Read(ref calls) + when.Next(1, 6); Volatile.Read(ref calls) < last;)
                    await Task.Delay(1);
                await Task.Delay(when.Next(6));
                killed.Kill();
                await killed.Start();
            }
        }
    }
}
