using KXFrameWork.ConfigTable;
using K7.Shared;
using RV58.Bean;

namespace GameHost.Tests;

/// <summary>Whatever the game's tables come as, its host reckons with the same.</summary>
[Collection(nameof(OneHost))]
public sealed class TablesTests(HostFixture host) : IDisposable
{
    private const string Name = "kxframework_cevalues.bytes";

    private readonly string folder = Directory.CreateTempSubdirectory("tables").FullName;

    private static string Shipped => Path.Combine(AppContext.BaseDirectory, "StreamingAssets", "listver_" + Name);

    [Theory]
    [InlineData("listver_kxframework_cevalues.bytes")]
    [InlineData("listver_kxframework_cevalues_patch.bytes")]
    [InlineData("listintern_kxframework_cevalues.bytes")]
    public async Task New_players_have_what_the_newest_tables_say(string kind)
    {
        Assert.NotEmpty(host.Address);
        var tools = CT.Context.PBTools;
        var rows = tools.DeserializeBeanList(KXPackToolEx.AutoDeFile(File.ReadAllBytes(Shipped))!);
        rows.OfType<KeyValuesBean>().Single(row => row.key == "new_money").value = "7777";
        var (plain, whole, file) = (Path.Combine(folder, "plain"), Path.Combine(folder, "whole"), Path.Combine(folder, kind));
        File.WriteAllBytes(plain, tools.SerializeBeanList(rows, EncodingType.RAW).Rows);
        File.WriteAllBytes(whole, KXPackToolEx.DeflateZip_EasyDes(File.ReadAllBytes(plain)));
        if (kind.Contains("patch", StringComparison.Ordinal))
            Assert.True(BeanDictPatch.GenPatch(CT.Context, Shipped, whole, Path.Combine(folder, "bare"), file, out _));
        else if (kind.StartsWith("listintern", StringComparison.Ordinal))
        {
            tools.UpgradeBeanListToV3(plain, plain + "3", null, EncodingType.RAW);
            File.WriteAllBytes(file, KXPackToolEx.DeflateZip_EasyDes(File.ReadAllBytes(plain + "3")));
        }
        else
            File.Move(whole, file);

        using var game = new HostProcess();
        await game.Start(newer: file);
        using var player = await TestPlayer.Enter(game.Address);
        Assert.Equal(7777, player.Data.Money);
    }

    /// <summary>A lost match costs the player his rank, also when the mod is gone.</summary>
    [Fact]
    public async Task Ranked_matches_are_fought_by_the_games_own_rows()
    {
        var tools = CT.Context.PBTools;
        var rows = tools.DeserializeBeanList(KXPackToolEx.AutoDeFile(File.ReadAllBytes(Shipped))!).FindAll(static row => row is BattleRoleBean);
        foreach (var role in rows.Cast<BattleRoleBean>())
            role.MaxHp = "物";
        var mod = Path.Combine(folder, "mod");
        File.WriteAllBytes(mod, KXPackToolEx.DeflateZip_EasyDes(tools.SerializeBeanList(rows, EncodingType.RAW).Rows));
        using var game = new HostProcess { ModTable = mod };
        await game.Start();
        Assert.Equal(await Health(host.Address), await Health(game.Address));

        static async Task<IEnumerable<double>> Health(string address)
        {
            using var player = await TestPlayer.Enter(address);
            var match = await player.Client.Expect<MatchResult>().CallAsync0("BeginMatch");
            return match!.TeamA!.Roles.Select(static role => role.ValueDict["maxhp"]);
        }
    }

    /// <summary>What he carries in a chapter would stay behind in a story that nobody finds again.</summary>
    [Fact]
    public async Task A_player_stays_in_his_story_whatever_mods_say_of_it()
    {
        BaseBean[] rows =
        [
            new RpgChapterBean { id = "ch_qinglan", story = "other", startScene = "sc_shanlu" },
            new RpgSceneBean { id = "sc_shanlu", chapter = "ch_tingyu", assetPath = "shanlu" },
            new RpgChapterBean { id = "ch_new", story = "new" },
            new RpgSceneBean { id = "shanlu", chapter = "ch_new", assetPath = "elsewhere" },
            new RpgSceneBean { id = "sc_lantern", chapter = "ch_qinglan", assetPath = "lantern" },
        ];
        var mod = Path.Combine(folder, "mod");
        File.WriteAllBytes(mod, KXPackToolEx.DeflateZip_EasyDes(CT.Context.PBTools.SerializeBeanList([.. rows], EncodingType.RAW).Rows));
        using var game = new HostProcess { ModTable = mod };
        await game.Start();
        using var player = await TestPlayer.Enter(game.Address);
        foreach (var (scene, isThere) in new[] { ("dukou", true), ("shanlu", true), ("lantern", true) })
            Assert.Equal(isThere, await player.Client.Expect<bool>().CallAsync1("SwitchToSceneInChapter", scene));
        var story = player.Data.RpgData;
        Assert.Equal(("yuchi_ji", "ch_qinglan", "sc_lantern"), (story.CurrentStory!.Key, story.CurrentChapter!.Key, story.CurrentScene!.Key));
        Assert.Single(story.Children.Keys);
    }

    public void Dispose() => Directory.Delete(folder, recursive: true);
}
