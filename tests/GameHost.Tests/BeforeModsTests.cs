namespace GameHost.Tests;

/// <summary>A mod may have had its player spend all that he had.</summary>
[Collection(nameof(OneHost))]
public sealed class BeforeModsTests : IAsyncLifetime, IDisposable
{
    private const string Good = "qinglan#lantern_feast#1.0";

    private readonly HostProcess game = new();
    private TestPlayer player = null!;

    public async Task InitializeAsync()
    {
        await game.Start();
        player = await TestPlayer.Enter(game.Address, isPatient: true);
        await Earn(1000);
    }

    [Fact]
    public async Task Once_his_mods_are_gone_a_player_may_have_all_that_he_had_before()
    {
        var gold = player.Data.Gold;
        Assert.True(await HasNewMail());
        Assert.False(await Play(Good));
        foreach (var letter in await player.Client.Expect<List<Email>>().CallAsync0("GetMailList"))
        {
            await player.Client.Expect<Email>().CallAsync1("ReadMail", letter.Id);
            await player.Client.Expect<BonusMsgDTO>().CallAsync1("DeliverMail", letter.Id);
        }
        Assert.False(await HasNewMail());
        await Earn(200);
        Assert.False(await Play(Good + "\nmo#bad#1.0"));
        await Earn(300);
        Assert.False(await Play("mo#bad#1.0\nmo#worse#1.0", isNextDay: false));

        Assert.True(await Play(null));
        // Who gets no answer asks again, and goes no further back.
        await player.GoBack();
        await player.Load(goesBack: true);
        Assert.Equal(gold + 200, player.Data.Gold);
        Assert.False(await HasNewMail());
        Assert.True(await Play(null));
        await player.Load(goesBack: true);
        Assert.Equal(gold, player.Data.Gold);
        Assert.True(await HasNewMail());
        Assert.False(await Play(null));
    }

    [Fact]
    public async Task Who_keeps_what_he_has_is_not_asked_again()
    {
        await Play(Good);
        await Earn(300);
        await Play(Good + "\nmo#other#1.0");
        var gold = player.Data.Gold;
        Assert.True(await Play(null));
        // The game was closed before he answered.
        Assert.True(await Play(null));
        await player.Client.CallAsync0("StayAfterMods");
        Assert.False(await Play(null));
        Assert.Equal(gold, player.Data.Gold);
    }

    [Fact]
    public async Task Who_began_with_mods_has_only_the_later_ones_to_go_back_from()
    {
        await Play(Good);
        player.Dispose();
        player = await TestPlayer.Enter(game.Address, isPatient: true);
        Assert.False(await Play(null));
        Assert.False(await Play(Good + "\nmo#bad#1.0", isNextDay: false));
        Assert.True(await Play(null));
        await player.Load(goesBack: true);
        Assert.False(await Play(null));
    }

    [Fact]
    public async Task What_a_mod_has_won_in_the_arena_goes_with_it()
    {
        await Play(Good);
        var before = await Places();
        var rival = before.Values.MinBy(entry => entry.Rank)!;
        await player.Client.Expect<LeitaiRetCode>().CallAsync1("UseLeitaiTicket", rival.Id);
        Assert.Equal(rival.Rank, (await player.Client.Expect<LeitaiInfo>().CallAsync0("GetOrCreateLeitaiInfo")).Rank);

        await Play(null);
        await player.Load(goesBack: true);
        Assert.Equal(before.Keys, (await Places()).Keys);
        Assert.Equal(rival.Id, (await Places())[rival.Rank].Id);
    }

    /// <summary>Starts the game anew.</summary>
    /// <returns>Whether he has a way back to before his mods.</returns>
    private async Task<bool> Play(string? mods, bool isNextDay = true)
    {
        await game.Close();
        if (isNextDay)
        {
            using var database = HostDatabase.Open(game.Folder);
            database.Begin();
            database.Execute("UPDATE record SET value = json_set(value, $since, json_extract(value, $since) - 86400) WHERE kind = 'StateBeforeMods'", "$.Since");
            database.Commit();
        }
        game.Mods = mods;
        await game.Start();
        await player.LogInAgain();
        await player.Load();
        return player.Data.KeyValues.ContainsKey(GameData.HadModsSince);
    }

    private Task<Dictionary<int, LeitaiInfo>> Places() => player.Client.Expect<Dictionary<int, LeitaiInfo>>().CallAsync0("GetLeitaiInfoList");

    private Task Earn(int gold) => player.Client.Expect<bool>().CallAsync1("AddGold", gold);

    private Task<bool> HasNewMail() => player.Client.Expect<bool>().CallAsync0("HasNewMail");

    public Task DisposeAsync() => Task.CompletedTask;

    public void Dispose()
    {
        player.Dispose();
        game.Dispose();
    }
}
