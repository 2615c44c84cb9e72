using GameHost.Players;
using GameHost.Rules;

namespace GameHost.Tests;

/// <summary>Mods that came long ago, or one after the other.</summary>
[Collection(nameof(OneHost))]
public sealed class LongBeforeModsTests : IDisposable
{
    private readonly string folder = Directory.CreateTempSubdirectory("mods").FullName;
    private readonly TestClock clock = new();
    private readonly Host host;
    private readonly Player player;

    public LongBeforeModsTests()
    {
        host = new(new() { Data = folder, Content = AppContext.BaseDirectory, Mods = [Path.Combine(folder, "Mods")] }, clock);
        player = host.Players.Create(1);
    }

    [Fact]
    public void Letters_wait_as_long_as_they_would_have_then()
    {
        host.Records.Put(player.Uid, 1, new Email { Id = 1, ExpireAt = clock.Now.UtcDateTime.AddDays(3) });
        Come(1);
        clock.Now += TimeSpan.FromDays(40);
        host.Records.RemoveAll<Email>(player.Uid);
        GoWithout(1);
        Assert.Equal(clock.Now.UtcDateTime.AddDays(3), host.Records.Get<Email>(player.Uid, 1)!.ExpireAt);
    }

    [Fact]
    public void The_newest_of_many_costs_only_what_came_after_it()
    {
        for (var i = 1; i <= 9; i++)
        {
            // Some come on the same day.
            clock.Now += TimeSpan.FromHours(i is 3 or 4 or 7 or 8 ? 1 : 100);
            player.Data.Gold = i;
            Come(i);
        }
        Assert.Equal(9, GoWithout(9).Gold);
        Assert.Equal(6, GoWithout(8).Gold);
        Assert.Equal(5, GoWithout(5).Gold);
        Assert.Equal(1, GoWithout(1).Gold);
    }

    [Theory]
    [InlineData("old#bells#1.1")]
    [InlineData("old#bells#1.0")]
    [InlineData("thief#gift#1")]
    public void A_mod_that_was_good_for_years_costs_nothing_when_a_bad_one_goes_with_it(string bad)
    {
        Bring("old#bells#1.0", "ring");
        player.Data.Gold = 900;
        clock.Now += TimeSpan.FromDays(700);
        Bring(bad, "ring, and steal");
        player.Data.Gold = 0;
        Assert.Equal(0, new BeforeMods(host).Since(player.Uid));

        // Whoever gives them other names does without them, too.
        foreach (var mod in Directory.GetDirectories(Path.Combine(folder, "Mods")))
            Directory.Move(mod, mod + " off");
        Assert.Equal(900, new BeforeMods(host).GoBack(player).Data.Gold);
        // He may want more, or not.
        Assert.Equal(clock.Now.AddDays(-700).ToUnixTimeSeconds(), new BeforeMods(host).Since(player.Uid));
        new BeforeMods(host).Stay(player.Uid);
        Assert.Equal(0, new BeforeMods(host).Since(player.Uid));
    }

    [Theory]
    [InlineData("old#bells#1.10", false)]
    [InlineData("old#bells#0.1", false)]
    [InlineData("old#bells#1.10", true)]
    [InlineData("old#bells#1.9", true)]
    public void Who_does_without_a_bad_version_has_a_way_back_though_he_has_the_good_one(string bad, bool isUpdate)
    {
        const string good = "old#bells#1.9";
        Bring(good, "ring");
        player.Data.Gold = 900;
        if (isUpdate)
            Remove(good);
        Bring(bad, "ring, and steal");
        player.Data.Gold = 0;
        Assert.Equal(0, new BeforeMods(host).Since(player.Uid));

        Remove(bad);
        if (isUpdate)
            Bring(good, "ring");
        Assert.Equal(900, new BeforeMods(host).GoBack(player).Data.Gold);
        Assert.Equal(0, new BeforeMods(host).Since(player.Uid));
    }

    private void Come(int mod)
    {
        Directory.CreateDirectory(FolderOf(mod));
        new BeforeMods(host).Keep(player);
    }

    private void Bring(string mod, string script)
    {
        var file = Path.Combine(Directory.CreateDirectory(Path.Combine(folder, "Mods", mod)).FullName, "bells.lua");
        File.WriteAllText(file, script);
        // As its author did, whenever it is unpacked.
        File.SetLastWriteTimeUtc(file, DateTime.UnixEpoch);
        new BeforeMods(host).Keep(player);
    }

    private void Remove(string mod) => Directory.Delete(Path.Combine(folder, "Mods", mod), recursive: true);

    private GameData GoWithout(int mod)
    {
        Directory.Delete(FolderOf(mod));
        return new BeforeMods(host).GoBack(player).Data;
    }

    private string FolderOf(int mod) => Path.Combine(folder, "Mods", $"many#mod{mod}#1");

    public void Dispose()
    {
        host.Dispose();
        Directory.Delete(folder, recursive: true);
    }
}
