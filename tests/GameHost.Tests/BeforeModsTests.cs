using K7.Shared;

namespace GameHost.Tests;

/// <summary>A mod may have had its player spend all that he had.</summary>
[Collection(nameof(OneHost))]
public sealed class BeforeModsTests : IAsyncLifetime, IDisposable
{
    private readonly string mods = Directory.CreateTempSubdirectory("mods").FullName;
    private readonly HostProcess game;
    private TestPlayer player = null!;

    public BeforeModsTests() => game = new() { Mods = [Path.Combine(mods, "none"), mods] };

    public async Task InitializeAsync()
    {
        await game.Start();
        player = await TestPlayer.Enter(game.Address, isPatient: true);
        await Earn(1000);
    }

    [Fact]
    public async Task Once_a_mod_is_gone_its_player_may_have_all_that_he_had_before()
    {
        var gold = player.Data.Gold;
        Assert.True(await HasNewMail());
        Assert.Equal(0, await Play("qinglan#bells#1.0"));
        foreach (var letter in await player.Client.Expect<List<Email>>().CallAsync0("GetMailList"))
        {
            await player.Client.Expect<Email>().CallAsync1("ReadMail", letter.Id);
            await player.Client.Expect<BonusMsgDTO>().CallAsync1("DeliverMail", letter.Id);
        }
        Assert.False(await HasNewMail());
        var later = player.Data.Gold;
        Assert.Equal(0, await Play("qinglan#bells#1.1", "thief#gift#1"));
        await Earn(200);

        // The one that stays came first.
        await GoBack(await Play("qinglan#bells#1.1"));
        Assert.Equal(later, player.Data.Gold);
        await Earn(5);
        Assert.Equal(0, await Play("qinglan#bells#1.1"));
        Assert.Equal(later + 5, player.Data.Gold);

        // It was another one once: first he gets what he had before the newer one.
        await GoBack(await Play());
        Assert.Equal(later, player.Data.Gold);
        await GoBack(await Play());
        Assert.Equal(gold, player.Data.Gold);
        Assert.True(await HasNewMail());
        Assert.Equal(0, await Play());
        Assert.Equal(gold, player.Data.Gold);
    }

    [Fact]
    public async Task Who_keeps_what_he_has_is_not_asked_again()
    {
        await Play("qinglan#bells#1.0");
        await Earn(300);
        var gold = player.Data.Gold;
        Assert.NotEqual(0, await Play());
        // The game was closed before he answered.
        Assert.NotEqual(0, await Play());
        await player.Client.CallAsync0("StayAfterMods");
        Assert.Equal(0, await Play());
        Assert.Equal(gold, player.Data.Gold);
    }

    [Fact]
    public async Task What_a_mod_has_won_in_the_arena_goes_with_it()
    {
        Assert.Equal(0, await Play("thief#strength#1"));
        var before = await Places();
        var rival = before.Values.MinBy(entry => entry.Rank)!;
        await player.Client.Expect<LeitaiRetCode>().CallAsync1("UseLeitaiTicket", rival.Id);
        Assert.Equal(rival.Rank, (await player.Client.Expect<LeitaiInfo>().CallAsync0("GetOrCreateLeitaiInfo")).Rank);

        await GoBack(await Play());
        Assert.Equal(before.Keys, (await Places()).Keys);
        Assert.Equal(rival.Id, (await Places())[rival.Rank].Id);
    }

    /// <summary>Starts the game anew with these mods.</summary>
    /// <returns>Since when he had some that are gone.</returns>
    private async Task<long> Play(params string[] present)
    {
        Directory.Delete(mods, recursive: true);
        foreach (var mod in present.Append(""))
            Directory.CreateDirectory(Path.Combine(mods, mod));
        await game.Close();
        await game.Start();
        await player.LogInAgain();
        await player.Load();
        return await player.Client.Expect<long>().CallAsync1("HadModsSince", player.Account);
    }

    /// <summary>The answer is lost, and he asks again.</summary>
    private async Task GoBack(long since)
    {
        Assert.NotEqual(0, since);
        await player.Load(since);
        await player.Load(since);
    }

    private Task<Dictionary<int, LeitaiInfo>> Places() => player.Client.Expect<Dictionary<int, LeitaiInfo>>().CallAsync0("GetLeitaiInfoList");

    private Task Earn(int gold) => player.Client.Expect<bool>().CallAsync1("AddGold", gold);

    private Task<bool> HasNewMail() => player.Client.Expect<bool>().CallAsync0("HasNewMail");

    public Task DisposeAsync() => Task.CompletedTask;

    public void Dispose()
    {
        player.Dispose();
        game.Dispose();
        Directory.Delete(mods, recursive: true);
    }
}
