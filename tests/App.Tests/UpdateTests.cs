/*
 * Tests updates at two levels. UpdateTests runs the built programs as separate processes: it
 * changes content, packs and publishes it, lets the game fetch it from a local host, and compares
 * pictures of the title before and after. BootScreenTests stays inside the shared game and plays
 * the update screen against index and patch answers that may fail, tapping the buttons a player
 * would. The last class checks the folders into which versions are unpacked. All of them work with
 * temporary folders or clean up behind themselves, since files on disk would change the next
 * start.
 */
using System.Diagnostics;
using System.Security.Cryptography;
using System.Text;
using Corvane.ResourceManager;
using Engine;
using Engine.Desktop.Tests;
using K7Engine.Runtime.Event;
using Resources.Tests.Patches;

namespace App.Tests;

/// <summary>Authors change something, publish it, and players see it.</summary>
public sealed class UpdateTests : IDisposable
{
    /// <summary>
    /// The last folder of the output path names the configuration, so ".../bin/App.Tests/debug/"
    /// gives "debug". The separator at the end has to go first, or GetFileName would return an
    /// empty text.
    /// </summary>
    private static readonly string configuration = Path.GetFileName(Path.TrimEndingDirectorySeparator(AppContext.BaseDirectory));
    /// <summary>
    /// Three levels up from the output folder: past the configuration, the project and "bin".
    /// </summary>
    private static readonly string artifacts = Path.GetFullPath(Path.Combine(AppContext.BaseDirectory, "../../.."));

    private const string Rule = "Assets/BuildSource/BattleAssets/AffixAsset/a.yaml";

    private readonly string folder = Directory.CreateTempSubdirectory().FullName;
    private readonly UpdateHost host = new();

    /// <summary>
    /// Start points the data home at the test folder, so the game keeps its files here.
    /// </summary>
    private string Player => Path.Combine(folder, "QinglanValley");

    public void Dispose()
    {
        host.Dispose();
        Directory.Delete(folder, recursive: true);
    }

    [GraphicsFact]
    public void Published_content_is_what_the_game_shows_from_then_on()
    {
        var before = Title("before.png");
        // Two runs without a change must give the same bytes. Otherwise the difference at the end
        // would prove nothing.
        Assert.Equal(before, Title("again.png"));
        Publish(content =>
        {
            var title = Path.Combine(content, "Assets/Scenes/Title.scene");
            File.WriteAllText(title, File.ReadAllText(title).Replace("Text: 青岚谷", "Text: 新岚谷", StringComparison.Ordinal));
            File.AppendAllText(Path.Combine(content, Rule), "# newer\n");
        });
        // The address is written only now, so the two pictures above were made without an update
        // server.
        Write("_KXRuntimeOptions/UpdateServer.txt", host.Address);
        Write("_KXRuntimeOptions/Dump_BootProgress", "");
        using (var game = Start("App", "QinglanValley"))
        {
            // It is written when the login window is there.
            var progress = Path.Combine(Player, "_KXTemp/BootProgress.txt");
            // Also ends when the process does, so a crash is reported at once by the next line and
            // not after two minutes.
            Assert.True(SpinWait.SpinUntil(() => File.Exists(progress) || game.HasExited, TimeSpan.FromMinutes(2)));
            Assert.False(game.HasExited, "The game ended by itself");
            game.Kill();
            game.WaitForExit();
        }
        // The game host fights by the same rules.
        var battles = Assert.Single(Directory.GetDirectories(Path.Combine(Player, "_KXTemp/Battles")));
        Assert.EndsWith("# newer\n", File.ReadAllText(Path.Combine(battles, Rule)), StringComparison.Ordinal);
        // Only what is new was fetched.
        Assert.Equal(["battleassets.bundle", "other.bundle"], host.Asked.Where(path => path.Contains("/static/", StringComparison.Ordinal)).Select(Path.GetFileName));
        // The host is closed before the last picture, so the new title can only come from what the
        // game stored.
        host.Dispose();
        Assert.NotEqual(before, Title("after.png"));
    }

    /// <summary>
    /// Works on copies, so the build output that other tests use stays as it is. The order matters:
    /// the change must be in the content before it is built against the earlier state and bundles,
    /// and the server folder is served only after publishing has filled it.
    /// </summary>
    private void Publish(Action<string> change)
    {
        var (content, packed, state, server) = (Sub("content"), Sub("packed"), Sub("state"), Sub("server"));
        Copy(Path.Combine(artifacts, "../content"), content);
        Copy(Path.Combine(artifacts, "bin/App", configuration, "StreamingAssets"), packed);
        File.Copy(Path.Combine(artifacts, "obj/App", configuration, "content.state"), state);
        change(content);
        Run("ContentBuild", "ContentBuild", content, Path.Combine(artifacts, "bin/App", configuration), packed, state);
        Run("Publish", "Publish", packed, server, host.Address, "1.2", "新版", "--silent");
        host.ServeFolder(server);

        string Sub(string name) => Path.Combine(folder, name);
    }

    /// <summary>
    /// Returns the pixels of rows 40 to 139 and columns 200 to 429, with four bytes each. In a
    /// picture 640 wide the first row starts at byte (40 × 640 + 200) × 4 = 103200, and the result
    /// has 100 × 230 × 4 = 92000 bytes.
    /// </summary>
    private byte[] Title(string name)
    {
        var file = Path.Combine(folder, name);
        Run("App", "QinglanValley", "--png", file, "--size", "640x360");
        // The name of the game alone: people around it move, and how long they have depends on the machine.
        var picture = Engine.Texture.Decode(File.ReadAllBytes(file));
        return [.. Enumerable.Range(40, 100).SelectMany(row => picture.Pixels!.AsSpan((row * picture.Width + 200) * 4, 230 * 4).ToArray())];
    }

    /// <summary>
    /// Waits for the program to end and fails the test on any exit code but 0, so later steps never
    /// build on a failed one.
    /// </summary>
    private void Run(string project, string program, params string[] arguments)
    {
        using var process = Start(project, program, arguments);
        process.WaitForExit();
        Assert.Equal(0, process.ExitCode);
    }

    /// <summary>
    /// Runs a built program with data, settings and runtime files inside the test folder, away from
    /// those of the user. The video and audio drivers need no screen or sound device. The caller
    /// has to dispose of the process.
    /// </summary>
    private Process Start(string project, string program, params string[] arguments)
    {
        var start = new ProcessStartInfo("dotnet", [Path.Combine(artifacts, "bin", project, configuration, program + ".dll"), .. arguments]);
        foreach (var place in (string[])["XDG_DATA_HOME", "XDG_CONFIG_HOME", "XDG_RUNTIME_DIR"])
            start.Environment[place] = folder;
        (start.Environment["SDL_VIDEO_DRIVER"], start.Environment["SDL_AUDIO_DRIVER"]) = ("offscreen", "dummy");
        return Process.Start(start)!;
    }

    private void Write(string place, string text)
    {
        var file = Path.Combine(Player, place);
        Directory.CreateDirectory(Path.GetDirectoryName(file)!);
        File.WriteAllText(file, text);
    }

    /// <summary>
    /// Keeps the paths below the source folder. File.Copy throws if a file exists, so the target
    /// must be new.
    /// </summary>
    private static void Copy(string from, string to)
    {
        foreach (var file in Directory.EnumerateFiles(from, "*", SearchOption.AllDirectories))
        {
            var copy = Path.Combine(to, Path.GetRelativePath(from, file));
            Directory.CreateDirectory(Path.GetDirectoryName(copy)!);
            File.Copy(file, copy);
        }
    }
}

/// <summary>What players see of an update.</summary>
[Collection(WholeGame.Tests)]
public sealed class BootScreenTests : IDisposable
{
    private const string Notes = "擂台换了新木板", Patch = "boot_screen_test.bytes";

    private readonly WholeGame game;
    private readonly UpdateHost host = new();
    private readonly HotPatchingUI screen;
    private bool isFinished;

    /// <summary>
    /// Sets up an update server before the scene is loaded, and listens for the end before anything
    /// could raise it. The screen is looked up among inactive objects too and then switched on by
    /// hand, since the test itself starts the loading.
    /// </summary>
    public BootScreenTests(WholeGame game)
    {
        this.game = game;
        game.Clear();
        KXRuntimeOptions.Set("UpdateServer.txt");
        File.WriteAllText(KXRuntimeOptions.FilePath("UpdateServer.txt"), host.Address);
        // An asset that is already there is kept, since the game is shared and the constructor
        // runs again for each case.
        if (game.World.Assets.BuiltIn.Get<TextAsset>("ABMD5") is null)
            game.World.Assets.BuiltIn.Add("ABMD5", new TextAsset([]));
        GameEventManager.Instance.AddEventListener(IBootScreen.FinishHotPatching, Finish);
        _ = game.World.Scenes.Load("Hotfix", add: true).Result;
        screen = game.World.Scenes.First<HotPatchingUI>(includeInactive: true)!;
        screen.Owner.Active = true;
    }

    /// <summary>
    /// Takes back what the constructor and the case left in the shared game: listener, option, and
    /// patches in memory and on disk. UseInstalled comes after the files are cleared, so that it
    /// can't pick them up again.
    /// </summary>
    public void Dispose()
    {
        GameEventManager.Instance.RemoveEventListener(IBootScreen.FinishHotPatching, Finish);
        KXRuntimeOptions.UnSet("UpdateServer.txt");
        InstalledPatches.Clear();
        HotPatch.ClearAllHotPatchFiles("test");
        HotPatch.UseInstalled();
        game.Clear();
        host.Dispose();
    }

    /// <summary>How index and patch arrive, the buttons that the player taps, and whether the patch is there afterwards.</summary>
    [Theory]
    [InlineData("whole", "whole", "下载", true)]
    [InlineData("404 whole", "damaged whole", "确认 下载 重试", true)]
    [InlineData("whole", "404", "下载 重试 直接进入游戏", false)]
    [InlineData("hangup", "whole", "直接进入游戏", false)]
    public void The_player_decides_and_the_game_begins(string index, string file, string taps, bool updated)
    {
        var url = host.Serve("/patch", "patch", file);
        // The sum is taken from the undamaged text, so a damaged file doesn't match what the index
        // promises.
        var md5 = Convert.ToHexString(MD5.HashData(Encoding.UTF8.GetBytes("patch")));
        host.Serve("/rv58index/test/gameversion.xml",
            $"<gameversion v='1'><patches v='2' content='{Notes}'><patch name='{Patch}' platform='desktop' url='{url}' md5='{md5}' size='0.01'/></patches></gameversion>",
            index);
        screen.Load();
        // In the second case the index fails first and 确认 leads to another attempt. That one
        // offers 下载, the file arrives damaged, and 重试 fetches it whole.
        foreach (var text in taps.Split(' '))
        {
            Button? button = null;
            // The lambda stores the button it found, so the one tapped below is the one that ended
            // the wait.
            game.Until(() => (button = Find(text)) is not null);
            if (text == "下载")
                Assert.Equal(Notes, screen.m_ContentPanel.Content.Text);
            // Whenever the message box is open its title must have text, and this is checked
            // before each tap.
            Assert.True(!screen.m_MessageBoxPanel.ConfirmButton.Owner.ActiveInHierarchy || screen.m_MessageBoxPanel.Title.Text.Length > 0, "Nothing stands on the ribbon");
            game.Tap(button!);
        }
        game.Until(() => isFinished);
        Assert.Equal(updated, HotPatch.TryGetFilePathInPatch(Patch) is not null);
        // The screen must have removed itself, not just been hidden, as inactive objects are
        // searched as well.
        Assert.Null(game.World.Scenes.First<HotPatchingUI>(includeInactive: true));
        // Each failure was told once.
        game.Errors.Clear();
    }

    /// <summary>
    /// Looks only at buttons that can be seen, and compares the whole label. Null means that the
    /// button isn't there yet, so the caller asks again.
    /// </summary>
    private Button? Find(string text) =>
        ((Button[])[screen.m_ContentPanel.ConfirmButton, screen.m_MessageBoxPanel.ConfirmButton, screen.m_MessageBoxPanel.CancelButton])
        .FirstOrDefault(button => button.Owner.ActiveInHierarchy && button.GetBelow<Label>()?.Text == text);

    private void Finish() => isFinished = true;
}

/// <summary>
/// Each test gets a new root folder, which is deleted afterwards, so folders that one test unpacked
/// can't satisfy another.
/// </summary>
public sealed class UnpackedVersionsTests : IDisposable
{
    private readonly string root = Directory.CreateTempSubdirectory().FullName;

    public void Dispose() => Directory.Delete(root, recursive: true);

    [Fact]
    public void Each_version_is_unpacked_once()
    {
        var unpacked = 0;
        string Folder(string version) => new UnpackedVersions(root).Folder(version, folder =>
        {
            File.WriteAllText(Path.Combine(folder, "rule"), version);
            // Counts real unpackings: a call that finds its version on disk must not come here.
            unpacked++;
        });

        Assert.Equal("1", File.ReadAllText(Path.Combine(Folder("1"), "rule")));
        Assert.Equal("2", File.ReadAllText(Path.Combine(Folder("2"), "rule")));
        Assert.Equal(Folder("1"), Folder("1"));
        Assert.Equal(2, unpacked);
    }

    [Fact]
    public void What_was_interrupted_is_not_taken_for_whole()
    {
        Assert.Throws<InvalidDataException>(() => new UnpackedVersions(root).Folder("1", folder =>
        {
            File.WriteAllText(Path.Combine(folder, "first"), "");
            throw new InvalidDataException();
        }));
        Assert.Empty(Directory.GetDirectories(root));
        // The second attempt has to run its callback in an empty folder, so "first" from the
        // broken attempt must not turn up.
        var folder = new UnpackedVersions(root).Folder("1", folder => File.WriteAllText(Path.Combine(folder, "second"), ""));
        Assert.Equal("second", Path.GetFileName(Assert.Single(Directory.GetFiles(folder))));
    }

    [Fact]
    public void Two_games_that_start_at_once_get_the_same_files()
    {
        using var both = new Barrier(2);
        var found = new string[2];
        Parallel.For(0, 2, new() { MaxDegreeOfParallelism = 2 }, i => found[i] = new UnpackedVersions(root).Folder("1", folder =>
        {
            both.SignalAndWait(TimeSpan.FromSeconds(10));
            File.WriteAllText(Path.Combine(folder, "rule"), "");
        }));
        Assert.Equal(found[0], found[1]);
        // Both callers unpacked, yet only one folder may remain: the later one has to drop its own
        // copy and take the finished one.
        Assert.Equal(found[0], Assert.Single(Directory.GetDirectories(root)));
        Assert.True(File.Exists(Path.Combine(found[0], "rule")));
    }
}
