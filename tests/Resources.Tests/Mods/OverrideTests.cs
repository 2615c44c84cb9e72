using MLib.Files;

namespace Resources.Tests.Mods;

public class OverrideTests : TestMods
{
    private const string Core = "ab#core#1", X = "ab#x#1", Y = "ab#y#1", Overrides = "Interface/overrides.txt";

    private static string Key(string mod, string path) => $"Assets/ZelUser.Mod/{mod}/{path}";

    [Theory]
    [InlineData("RES/a.png > :/Art/x.png // a comment", "Assets/Art/x.png", null)]
    [InlineData(@"RES\a.png > :\Art\x.png", "Assets/Art/x.png", null)]
    [InlineData("RES/a.png > :RES/ui/x.png", "Assets/ZelUser.RES/ui/x.png", null)]
    [InlineData("RES/a.png > b/RES/ui/x.png", "Assets/ZelUser.Mod/b/RES/ui/x.png", "b")]
    [InlineData("RES/a.png > Ab#Core#1/RES/X.png", "Assets/ZelUser.Mod/ab#core#1/RES/X.png", "ab#core#1")]
    [InlineData("RES/a.png", "Assets/ZelUser.Mod/RES/a.png", "RES")]
    public void A_line_names_what_is_replaced(string line, string key, string? mod)
    {
        var pair = Assert.Single(OverrideInfo.Parse(X, ["", " // nothing", line]));
        Assert.Equal(("RES/a.png", key, mod), (pair.Short, pair.BaseFull, pair.BaseModName));
    }

    [Theory]
    [InlineData("> :/a", "Sub路径没有定义")]
    [InlineData("RES/a >", "Base路径没有定义")]
    [InlineData("RES/a b > :/a", "Sub路径中包含空格")]
    [InlineData("RES/a > :/a b", "Base路径中包含空格")]
    [InlineData("/RES/a > :/a", "路径不可以以/或者\\开头")]
    [InlineData("RES/ui/ > core/RES/ui/", "路径不可以以/或者\\结尾")]
    [InlineData("RES/a > :Art/x.png", "Base如果是缺省，则路径必须以:/或者:RES/开头")]
    [InlineData("Config/a > :/a", "资源必须在RES或者ABS目录下")]
    [InlineData("RES/ui/* > :RES/ui", "*必须和*成对")]
    public void A_wrong_line_says_what_is_wrong(string line, string reason)
    {
        Write(X, (Overrides, line));
        Assert.Equal(reason, Assert.Throws<OverrideFormatException>(() => OverrideDict.Load4Runtime([X])).Reason);
    }

    [Fact]
    public void The_games_fonts_stay_and_its_code()
    {
        Write(X, (Overrides, "RES/a.ttf > :/Fonts/title.ttf\nRES/b.png > :/Art/b.png\nRES/code/* > :/BuildSource/Patches/*"),
            ("RES/a.ttf", ""), ("RES/b.png", ""), ("RES/code/fix.bytes", ""));
        Assert.Equal(["Assets/Art/b.png"], OverrideDict.Load4Runtime([X]).BaseToSubDict.Keys);
    }

    [Fact]
    public void What_replaces_a_replacement_stands_for_all_below()
    {
        Write(Core, ("RES/a.png", ""));
        Write(X, (Overrides, $"RES/a.png > {Core}/RES/a.png\nRES/missing.png > :/Art/b.png"), ("RES/a.png", ""));
        Write(Y, (Overrides, $"RES/b.png > {X}/RES/a.png"), ("RES/b.png", ""));

        var (core, x, y) = (Key(Core, "RES/a.png"), Key(X, "RES/a.png"), Key(Y, "RES/b.png"));
        var all = OverrideDict.Load4Runtime([Core, X, Y]);
        Assert.Equal(new Dictionary<string, string> { [x] = core, [y] = x }, all.SubToBaseDict);
        Assert.Equal(new Dictionary<string, string> { [core] = y, [x] = y }, all.BaseToSubDict);
        Assert.Throws<ModOrderException>(() => OverrideDict.Load4Runtime([Core, Y, X]));
    }

    [Fact]
    public void Folders_are_replaced_file_by_file()
    {
        Write(X, (Overrides, "RES/ui/* > :RES/old/*\nRES/icon.png > :/Icons/*"), ("RES/icon.png", ""), ("RES/ui/a/b.png", ""), ("RES/ui/c.png", ""), ("RES/ui/.hidden/d.png", ""));
        Assert.Equal(
            ["Assets/Icons/icon.png", "Assets/ZelUser.RES/old/a/b.png", "Assets/ZelUser.RES/old/c.png"],
            OverrideDict.Load4Runtime([X]).BaseToSubDict.Keys.Order(StringComparer.Ordinal));
    }

    [Fact]
    public void A_circle_ends()
    {
        // Written as keys of the game, they make no requirement that would be noticed.
        Write(X, (Overrides, $"RES/a > :/ZelUser.Mod/{Y}/RES/b\nRES/self > :/ZelUser.Mod/{X}/RES/self"), ("RES/a", ""), ("RES/self", ""));
        Write(Y, (Overrides, $"RES/b > :/ZelUser.Mod/{X}/RES/a"), ("RES/b", ""));
        var all = OverrideDict.Load4Runtime([X, Y]);
        Assert.Equal(Key(Y, "RES/b"), all.BaseToSubDict[Key(X, "RES/a")]);
        Assert.Equal(3, all.BaseToSubDict.Count);
    }

    [Fact]
    public void The_game_moves_and_removes_its_own_assets()
    {
        var file = TestHost.Folder.Sub("overrides.txt");
        file.WriteAllText("Assets/A/ > Assets/B/ -- moved\nAssets/A/sub/ > Assets/C/\n> Assets/Gone");
        var info = new SelfOverrideInfo(file);
        Assert.Equal((false, "Assets/B/y.png"), Check("Assets/A/y.png"));
        Assert.Equal((false, "Assets/C/x.png"), Check("Assets/A/sub/x.png"));
        Assert.Equal((false, null), Check("Assets/B/x.png"));
        Assert.Equal((true, null), Check("Assets/Gone/x.png"));

        file.WriteAllText("Assets/A/x.png > Assets/B/x.png");
        Assert.Contains("override文件定义有误", Assert.ThrowsAny<Exception>(() => new SelfOverrideInfo(file)).Message);

        (bool, string?) Check(string key)
        {
            info.Check(key, out var deleted, out var toReplace);
            return (deleted, toReplace);
        }
    }
}
