using System.IO.Compression;
using System.Text;
using MLib.Files;

namespace Resources.Tests.Mods;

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

public class ModArchiveTests : TestMods
{
    private const string Old = "ab#old#1/RES/a.txt";

    private static readonly string escaped = Path.Combine(Path.GetTempPath(), "escaped.txt");

    private readonly HashSet<string> before = [.. All];

    /// <summary>The new files in the player's folder and beside it.</summary>
    private IEnumerable<string> Files => All.Except(before);

    private static IEnumerable<string> All => Folder.CreateDir().ParentFolder().GetAllFiles().Where(file => !file.FullName.IsSubOf(KXAppEngine.TempFolder))
        .Select(file => Folder.GetRelativePath(file.FullName)).Order(StringComparer.Ordinal);

    private static string Aside => ModFacadeInner.ModsInstallFile.AddSufToFileName("_bad");

    private static byte[] Zip(params (string Name, string Text)[] files)
    {
        using var to = new MemoryStream();
        using (var zip = new ZipArchive(to, ZipArchiveMode.Create, leaveOpen: true))
        {
            foreach (var (name, text) in files)
            {
                using var entry = zip.CreateEntry(name).Open();
                entry.Write(Encoding.UTF8.GetBytes(text));
            }
        }
        return to.ToArray();
    }

    [Fact]
    public void The_mods_of_an_archive_take_the_place_of_all_others()
    {
        Folder.Sub(Old).WriteAllText("old");
        ModFacadeInner.ModsInstallFile.WriteAllBytes(Zip(("Ab#New#1/", ""), ("Ab#New#1/RES/b.txt", "new"), (@"ab#other#1\RES\c.txt", "")));
        ModFacadeInner.TryInstallMods();
        Assert.Equal(["Ab#New#1/RES/b.txt", "ab#other#1/RES/c.txt"], Files);
        Assert.Equal("new", Folder.Sub("Ab#New#1/RES/b.txt").ReadAllText());
        Assert.False(ModFacadeInner.ModsInstallFile.ExistsAsFile());
    }

    public static TheoryData<string, byte[]> Bad => new()
    {
        { "already damaged", "no archive"u8.ToArray() },
        { "a byte is wrong", Spoilt(Zip(("ab#x#1/RES/a.txt", "text"))) },
        { "nothing in it", Zip() },
        { "out of its folder", Zip(("ab#x#1/RES/a.txt", "text"), ("ab#x#1/../../escaped.txt", "text")) },
        { "backwards", Zip((@"ab#x#1\..\..\escaped.txt", "text")) },
    };

    [Theory]
    [MemberData(nameof(Bad))]
    public void An_archive_that_is_no_good_changes_nothing(string why, byte[] archive)
    {
        Folder.Sub(Old).WriteAllText("old");
        Assert.True(Record.Exception(() => ModFacadeInner.InstallMods(archive)) is { Message: var message } && !message.Contains('\n'), why);
        Assert.Equal([Old], Files);

        // And it is in no later start's way.
        ModFacadeInner.ModsInstallFile.WriteAllBytes(archive);
        ModFacadeInner.TryInstallMods();
        Assert.False(ModFacadeInner.ModsInstallFile.ExistsAsFile());
        Assert.True(Aside.ExistsAsFile());
        Assert.Equal([Old], Files);
        Assert.False(escaped.ExistsAsFile());
    }

    [Fact]
    public void Nobody_changes_mods_from_outside_unless_the_game_allows_it()
    {
        Folder.Sub(Old).WriteAllText("old");
        var archive = Zip(("ab#x#1/RES/a.txt", "text"));
        Assert.Equal("MOD当前无法被清理", ModFacadeInner.ClearAllModsRemote());
        Assert.Equal("MOD当前无法上传", ModFacadeInner.UploadModsRemoteOld(archive));
        Assert.Equal("MOD当前无法上传", ModFacadeInner.UploadModsRemote(archive));
        Assert.Equal([Old], Files);
        Assert.False(ModFacadeInner.ModsInstallFile.ExistsAsFile());
    }

    public override void Dispose()
    {
        Aside.Delete();
        base.Dispose();
    }

    private static byte[] Spoilt(byte[] archive)
    {
        const int Header = 30;
        archive[Header + "ab#x#1/RES/a.txt".Length + 2] ^= 0x55;
        return archive;
    }
}
