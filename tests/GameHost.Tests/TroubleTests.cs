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
