/*
 * Tests the services a developer calls on a running game: reading, writing, unpacking and
 * downloading files, and the rules on paths, key, address and port. Most calls go through the
 * server that Device starts, and the results are then compared with the disk. The data folder is
 * shared by all tests of the process, so each test writes the files it relies on. Refusals come in
 * two forms, an answer other than \"success\" or an exception, and the checks follow whichever the
 * method uses.
 */
using System.Net.NetworkInformation;
using MLib.Files;

namespace Shell.Developer.Tests;

public class ServiceTests : Device
{
    /// <summary>
    /// Gives the place on disk that the services mean when their first argument is true.
    /// </summary>
    private static string InFolder(string path) => KXEngineEnv.PersistentDataPath.Sub(path);

    [Fact]
    public void Developers_look_after_the_files_of_a_game()
    {
        Assert.Equal("success", Call<string>("_KX_Pellix_WriteFile", true, "notes/a.txt", "text"u8.ToArray()));
        Assert.Equal("text", InFolder("notes/a.txt").ReadAllText());
        Assert.Equal("text"u8.ToArray(), Call<byte[]>("_KX_Pellix_ReadFile", true, "notes/a.txt"));
        // Names are relative to the folder asked for, so \"notes/\" is not part of the answer.
        Assert.Equal("a.txt", Call<string>("_KX_Pellix_GetAllFiles", true, "notes"));
        // Value1 is the size in bytes: 4 for \"text\".
        Assert.Equal(4, Call<Boxed<int, byte[]>>("_KX_Pellix_GetFileInfo", true, "notes/a.txt")!.Value1);
        var info = Assert.Single(Call<List<Boxed<string, int, byte[]>>>("_KX_Pellix_GetFileInfos", true, "notes")!);
        Assert.Equal(("a.txt", 4, InFolder("notes/a.txt").FileMD5()), (info.Value1, info.Value2, info.Value3!.ToHex()));

        var archive = new KXFastZip().Zip(InFolder("notes"), null);
        Assert.Equal("success", Call<string>("_KX_Pellix_Unzip", true, "copy", false, archive));
        Assert.Equal("true", Call<string>("_KX_Pellix_FileExist", true, "copy/a.txt"));
        InFolder("copy/b.txt").WriteAllText("old");
        // With true, unpacking also removes what the archive lacks. An archive cut to 40 bytes
        // must fail before that happens, so a.txt and b.txt both remain; the whole one then
        // removes b.txt.
        Assert.ThrowsAny<Exception>(() => Call<string>("_KX_Pellix_Unzip", true, "copy", true, archive[..40]));
        Assert.Equal("a.txt b.txt", Names("copy"));
        Assert.Equal("success", Call<string>("_KX_Pellix_Unzip", true, "copy", true, archive));
        Assert.Equal("a.txt", Names("copy"));
        Assert.Equal("success", Call<string>("_KX_Pellix_DelFile", true, "copy/a.txt"));
        Assert.Equal("success", Call<string>("_KX_Pellix_ClearFolder", true, "notes"));
        Assert.Equal("false", Call<string>("_KX_Pellix_FileExist", true, "notes/a.txt"));

        // Sorted, because the file system promises no order.
        static string Names(string folder) => string.Join(' ', Directory.GetFiles(InFolder(folder)).Select(Path.GetFileName).Order());
    }

    [Fact]
    public void A_device_downloads_files_itself()
    {
        Folder.Sub("shared/one.txt").WriteAllText("one");
        KXWebHostFolders.Add("shared", Folder.Sub("shared"));
        // The device downloads from its own server, so no other host is needed.
        var from = $"http://127.0.0.1:{Port}/shared/";
        Assert.Equal("success", Call<string>("_KX_Pellix_Download", true, "got/one.txt", from + "one.txt", 30_000));
        Assert.Equal("one", InFolder("got/one.txt").ReadAllText());
        // \"%2e%2e\" is \"..\" in encoded form. The path would lead from shared to the file
        // downloaded just above, which exists, so a missing file does not explain the 404. The
        // failed download must also leave the earlier copy as it was.
        Assert.StartsWith("HTTP 404", Call<string>("_KX_Pellix_Download", true, "got/one.txt", from + "%2e%2e/files/got/one.txt", 30_000));
        Assert.Equal("one", InFolder("got/one.txt").ReadAllText());

        List<Boxed<bool, string, string>> files = [.. Enumerable.Range(0, 5).Select(i => new Boxed<bool, string, string> { Value1 = true, Value2 = $"got/{i}", Value3 = from + "one.txt" })];
        Assert.Equal("success", Call<string>("_KX_Pellix_DownloadMultiAsync", files, 2));
        // The call may answer before the files are there, so the test waits for all five.
        Until(() => Enumerable.Range(0, 5).All(i => InFolder($"got/{i}").ExistsAsFile()));
    }

    /// <summary>
    /// The paths climb out directly, through a subfolder or after a leading slash; one becomes
    /// absolute if a single slash is stripped, and the last names the parent folder itself.
    /// </summary>
    [Theory]
    [InlineData("../secret.txt")]
    [InlineData("notes/../../secret.txt")]
    [InlineData("/../secret.txt")]
    [InlineData("//etc/hostname")]
    [InlineData("..")]
    public void Nobody_gets_out_of_the_folders(string path)
    {
        Folder.Sub("secret.txt").WriteAllText("secret");
        // The content is empty, so a write that got through would show as an emptied secret.txt.
        Assert.NotEqual("success", Call<string>("_KX_Pellix_WriteFile", true, path, Array.Empty<byte>()));
        Assert.NotEqual("success", Call<string>("_KX_Pellix_DelFile", true, path));
        foreach (var method in (string[])["_KX_Pellix_ReadFile", "_KX_Pellix_GetFileInfo", "_KX_Pellix_ClearFolder", "_KX_Pellix_GetAllFiles"])
            Assert.ThrowsAny<Exception>(() => Call<string>(method, true, path));
        Assert.Equal("secret", Folder.Sub("secret.txt").ReadAllText());
    }

    [Fact]
    public void Nothing_runs_without_the_key()
    {
        InFolder("a.txt").WriteAllText("text");
        // A missing key must close the services, not open them to everyone.
        KXWebHostDefaultServerConfig.AccessKey = null;
        Assert.ThrowsAny<Exception>(() => Call<string>("_KX_Pellix_DelFile", true, "a.txt"));
        // Nor through any other door that leads to the game's services.
        Assert.NotEqual("success", KXEngineDbgService._KX_Pellix_DelFile(true, "a.txt"));
        Assert.ThrowsAny<Exception>(() => KXEngineDbgService._KX_Pelix_ExecuteLua("test", "print(1)"));
        Assert.ThrowsAny<Exception>(() => Pellix._KX_Pellix_SetRemote("example.org", 80));
        Assert.Equal("text", InFolder("a.txt").ReadAllText());
    }

    /// <summary>
    /// Looks at the system's own list of listeners on the port. A server bound to all addresses
    /// would appear there with one that is not loopback, and fail.
    /// </summary>
    [Fact]
    public void Only_this_machine_reaches_the_server() =>
        Assert.All(IPGlobalProperties.GetIPGlobalProperties().GetActiveTcpListeners().Where(static one => one.Port == Port),
            static one => Assert.True(System.Net.IPAddress.IsLoopback(one.Address)));

    [Fact]
    public void A_port_comes_from_a_file_and_only_where_developers_are_allowed()
    {
        var file = KXEngineEnv.ProjectPath.Sub("WebHostConfig.txt");
        file.WriteAllText(" 8080 ");
        // The file is present and valid, yet the answer is 0 until the option is set. After that
        // \" 8080 \" is read despite its spaces, and text that is no number gives 0 again.
        Assert.Equal(0, WebHostPortHelper.SafeGetWebHostPort());
        KXRuntimeOptions.Set("WebHostConfigByRemote");
        try
        {
            Assert.Equal(8080, WebHostPortHelper.SafeGetWebHostPort());
            file.WriteAllText("no number");
            Assert.Equal(0, WebHostPortHelper.SafeGetWebHostPort());
        }
        finally
        {
            // The option and the file outlive the test, so both are removed even when a check
            // fails.
            KXRuntimeOptions.UnSet("WebHostConfigByRemote");
            file.Delete();
        }
    }
}
