using MLib.Files;

namespace QinglanValley.Tests.Mods;

public class ModFileTests : TestMods
{
    private const string Mod = "ab#files#1";

    [Fact]
    public void Changed_files_are_noticed()
    {
        var root = Write(Mod, ("RES/a.txt", "one"), ("RES/B.txt", "two"), (".git/x", "hidden"), ("Config/default.json", """{"name": "Lanterns"}"""));
        var agent = new ModAgent(Mod);
        Assert.Null(agent.CheckMD5(true, true, false, out _));

        var info = agent.CreateMD5Json();
        // Once more, with the lists of the first time in the folder.
        Assert.Equal(info.MD5, agent.CreateMD5Json().MD5);
        Assert.Equal((3, "Lanterns"), (info.FileCount, info.ModNameShowName));
        Check(true, quick: true);
        Check(true, quick: false);

        root.Sub("RES/a.txt").WriteAllText("eno");
        Check(true, quick: true);
        Check(false, quick: false);
        root.Sub("RES/a.txt").WriteAllText("three");
        Check(false, quick: true);

        root.Sub("_MD5Info.json").WriteAllText("{ nonsense");
        Check(false, quick: true);
        root.Sub("_MD5Info.json").WriteAllText("""{"Version": "1"}""");
        Check(null, quick: true);

        void Check(bool? expected, bool quick) => Assert.Equal(expected, agent.CheckMD5(quick, true, false, out var message));
    }

    [Fact]
    public void Files_that_nobody_listed_can_go_but_only_those_of_the_mod()
    {
        var root = Write(Mod, ("RES/a.txt", "one"));
        var agent = new ModAgent(Mod);
        agent.CreateMD5Json();
        root.Sub("RES/extra.txt").WriteAllText("extra");
        Assert.False(agent.CheckMD5(true, false, true, out _));
        Assert.True(agent.CheckMD5(true, true, true, out _));
        Assert.Equal(["RES/a.txt", "_MD5Info.json", "_MD5List.json"], root.GetAllFiles().Select(file => root.GetRelativePath(file.FullName)).Order(StringComparer.Ordinal));

        // A list may name any folders.
        var other = Write("ab#other#1", ("RES/b.txt", "two"));
        var list = root.Sub("_MD5Info.json");
        list.WriteAllText(list.ReadAllText().Replace("\"Version\"", "\"Folders\": [\"../ab#other#1\", \"RES\"], \"Version\""));
        Assert.False(agent.CheckMD5(true, true, true, out _));
        Assert.True(other.Sub("RES/b.txt").ExistsAsFile());
    }

    [Fact]
    public void A_built_mod_is_deployed_without_what_only_its_author_needs()
    {
        var built = WriteTo(TestHost.Folder.Sub("built"),
            ("RES/a.txt", "a"), ("RES/a.txt.meta", ""), ("Interface/Name.txt", "Lanterns"), ("EXCEL/x.xlsx", ""), ("ABS/x.png", ""),
            ("resourceindex_v2.bytes", ""), ("ModEngineProject/x.txt", ""));
        var root = Folder.Sub(Mod);
        ModDeployToolEx.ModDeployFromBuildDst2Game("Ab#Files#1", built);
        root.Sub("_StreamingAssets/ab#files#1_x.bundle").WriteAllText("old bundle");
        built.Sub("RES/a.txt").Delete();
        built.Sub("RES/b.txt").WriteAllText("b");
        ModDeployConfig.SafeModFileName = true;
        try
        {
            ModDeployToolEx.ModDeployFromBuildDst2Game(Mod, built);
        }
        finally
        {
            ModDeployConfig.SafeModFileName = false;
        }
        Assert.Equal(["Interface/Name.txt", "Interface/_modname.txt", "RES/b.txt", "_StreamingAssets/vasko_x.bundle"],
            root.GetAllFiles().Select(file => root.GetRelativePath(file.FullName)).Order(StringComparer.Ordinal));
        Assert.Equal(root.Sub("_StreamingAssets/vasko_x.bundle"), new ModAgent(Mod).GetABPathInDeploy("ab#files#1_x.bundle"));
    }

    [Fact]
    public void Mods_that_come_with_the_program_are_unpacked_once()
    {
        Write(Mod, ("RES/a.txt", "a"), ("_StreamingAssets/ab#files#1_x.bundle", "bundle"));
        ModPathHelper.BuildStreamedMods([Mod]);
        Folder.ClearDirectory();
        ModPathHelper.PrepareStreamedMods();

        var agent = new ModAgent(Mod);
        Assert.Equal(ModType.Streamed, agent.Type);
        Assert.True(agent.IsAbExistsInDeploy("ab#files#1_x.bundle"));
        var file = agent.GetNonABSAssetRealPath(agent.AssetKeyRoot + "RES/a.txt");
        file.WriteAllText("kept");
        ModPathHelper.PrepareStreamedMods();
        Assert.Equal("kept", file.ReadAllText());

        Write(Mod, ("RES/a.txt", "new"));
        ModPathHelper.BuildStreamedMods([Mod]);
        ModPathHelper.PrepareStreamedMods();
        Assert.Equal("new", file.ReadAllText());

        Folder.ClearDirectory();
        ModPathHelper.BuildStreamedMods(null);
        ModPathHelper.PrepareStreamedMods();
        Assert.Empty(ModPathHelper.AllModNamesRuntime);
    }
}
