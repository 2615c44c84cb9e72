using KXProtoBuf;
using MLib.Files;
using Publish;

namespace Resources.Tests.Patches;

public sealed class PublishTests : IDisposable
{
    private readonly string root = Directory.CreateTempSubdirectory().FullName;

    public void Dispose() => Directory.Delete(root, true);

    [Fact]
    public void A_server_gets_a_list_for_each_platform()
    {
        var version = Fill("static/old/static/hotpatch/12", ("android/Ui & more#1.bundle", 1536), ("android/small", 5), ("ios/ui.bundle", 10_240));
        Assert.True(HotPatchTools.GenHotPatchIndexFile(version, "https://host/static/"));

        var android = Read(version.Sub("android_patches.txt"));
        Assert.Equal((12, "0MB", "optional"), (android.version, android.size, android.kickofftype));
        Assert.Equal(
            [("Ui & more#1.bundle", "https://host/static/hotpatch/12/android/Ui%20%26%20more%231.bundle", 1.5f), ("small", "https://host/static/hotpatch/12/android/small", 0)],
            android.files!.Select(file => (file.name!, file.url!, file.size)));
        Assert.Equal(["android", "android", "ios"], Read(version.Sub("ios&android_patches.txt")).files!.Select(file => file.platform!));
        var sums = DirectProtoBufTools.Deserialize<Dictionary<string, string>>(version.Sub("android_patches.bin").ReadAllBytes())!;
        Assert.Equal(android.files!.ToDictionary(file => file.name!.ToLowerInvariant(), file => file.md5!), sums);
    }

    [Theory]
    [InlineData("elsewhere/12", "ui", "ui2")]
    [InlineData("static/12", "ui", "UI")]
    public void What_players_couldnt_use_isnt_listed(string folder, string one, string two)
    {
        var version = Fill(folder, ($"android/{one}", 1), ($"android/{two}", 1));
        Assert.False(HotPatchTools.GenHotPatchIndexFile(version, "https://host/static/"));
        Assert.Empty(version.GetTopFiles("*.txt"));
    }

    [Theory]
    [InlineData("http://updates.example.com", "kxframework_resourceabindex_v2.bundle")]
    [InlineData("updates.example.com", "kxframework_resourceabindex_v2.bundle")]
    [InlineData("https://updates.example.com", "readme.txt")]
    public void What_players_couldnt_download_isnt_published(string address, string file)
    {
        var content = Fill("content", (file, 1));
        Assert.Throws<InvalidDataException>(() => new Release("1.2", "", false).PutOn(root.Sub("server"), address, content));
        Assert.False(root.Sub("server").ExistsAsFolder());
    }

    [Fact]
    public void New_content_leaves_the_published_code_alone()
    {
        var (server, content) = (root.Sub("server"), Fill("content", ("kxframework_resourceabindex_v2.bundle", 1)));
        var code = server.Sub("rv58index/veloratest/gameversion.xml");
        var release = new Release("1.2", "", false);
        Assert.Equal(1, release.PutOn(server, "https://host", content));
        Assert.True(code.ExistsAsFile());
        code.WriteAllText("<gameversion v='1'><patches/></gameversion>");
        Assert.Equal(2, release.PutOn(server, "https://host", content));
        Assert.Contains("patches", code.ReadAllText());
    }

    private string Fill(string folder, params (string Name, int Size)[] files)
    {
        foreach (var (name, size) in files)
            root.Sub(folder).Sub(name).WriteAllBytes(new byte[size]);
        return root.Sub(folder);
    }

    private static Patches_T Read(string file) => Booter.Helper.DeserializeXML<Patches_T>(file.ReadAllText())!;
}
