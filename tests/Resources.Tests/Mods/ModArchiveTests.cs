using System.IO.Compression;
using System.Text;
using MLib.Files;

namespace QinglanValley.Tests.Mods;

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
