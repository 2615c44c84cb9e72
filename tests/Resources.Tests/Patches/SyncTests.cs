using System.Collections;
using System.Text;
using Booter;
using MLib.Files;

namespace Resources.Tests.Patches;

public sealed class SyncTests : UpdatedGame
{
    private const string Shipped = "ui=shipped lua=shipped sound=shipped";

    private readonly SyncScreen screen;

    public SyncTests()
    {
        screen = new SceneObject("Screen").Add<SyncScreen>();
        Ship("ui", "lua", "sound");
        HotPatch.UseInstalled();
    }

    public override void Dispose()
    {
        base.Dispose();
        KXEngineEnv.StreamingAssetsPath.ClearDirectory();
        HotPatch.UseInstalled();
    }

    /// <summary>How the second of three new files arrives, what the player answers, and with what the game starts then.</summary>
    [Theory]
    [InlineData("whole", "", "ui=new lua=new sound=shipped extra=new")]
    [InlineData("pieces", "", "ui=new lua=new sound=shipped extra=new")]
    [InlineData("damaged cut 404 whole", "retry retry retry", "ui=new lua=new sound=shipped extra=new")]
    [InlineData("stalled whole", "retry", "ui=new lua=new sound=shipped extra=new")]
    [InlineData("stalled", "retry play", Shipped)]
    [InlineData("damaged", "play", Shipped)]
    [InlineData("cut", "play", Shipped)]
    [InlineData("404", "play", Shipped)]
    [InlineData("endless", "play", Shipped)]
    [InlineData("bomb", "play", Shipped)]
    public void The_game_has_all_of_a_version_or_nothing(string manners, string answers, string content)
    {
        var update = Version(("ui", "new", "whole"), ("lua", "new", manners), ("sound", "shipped", "404"), ("extra", "new", "whole"));
        Sync(update, answers);
        Assert.Equal(content, Content());

        // The next start can't reach anybody, and the one after it finds everything well.
        HotPatch.UseInstalled();
        Assert.Equal(content, Content());
        var asked = Host.Asked.Count;
        Sync(Version(("ui", "new", "whole"), ("lua", "new", "whole"), ("sound", "shipped", "404"), ("extra", "new", "whole")), "");
        Assert.Equal("ui=new lua=new sound=shipped extra=new", Content());
        Assert.InRange(Host.Asked.Count - asked, 0, content == Shipped ? 2 : 0);
    }

    [Fact]
    public void A_failed_update_leaves_the_one_before_it()
    {
        Sync(Version(("ui", "2", "whole"), ("lua", "2", "whole")), "");
        Sync(Version(("extra", "3", "whole"), ("ui", "3", "whole"), ("lua", "3", "404")), "play");
        Assert.Equal("ui=2 lua=2 sound=shipped", Content());

        // An update may also take patches back.
        Sync(Version(("lua", "shipped", "whole"), ("ui", "4", "whole")), "");
        Assert.Equal("ui=4 lua=shipped sound=shipped", Content());
        Sync(new() { version = "5" }, "");
        Assert.Equal(Shipped, Content());
        Assert.Empty(KXEngineEnv.HotPatchFolder.GetAllFiles());
    }

    [Fact]
    public void A_start_that_finds_patches_damaged_or_the_game_newer_than_they_are_does_without()
    {
        Sync(Version(("ui", "2", "whole"), ("lua", "2", "whole")), "");
        KXEngineEnv.InHotPatchFolder("lua").WriteAllText("spoilt by a disk");
        HotPatch.UseInstalled();
        Assert.Equal(Shipped, Content());
        Sync(Version(("ui", "2", "whole"), ("lua", "2", "whole")), "");
        Assert.Equal("ui=2 lua=2 sound=shipped", Content());

        KXEngineEnv.StreamingAssetsPath.Sub("sound").WriteAllText("louder");
        HotPatch.UseInstalled();
        Assert.Equal("ui=shipped lua=shipped sound=louder", Content());
    }

    [Fact]
    public void Patches_with_which_the_game_fails_to_start_twice_are_left_alone()
    {
        var bad = Version(("ui", "bad", "whole"));
        Sync(bad, "");
        foreach (var expected in (string[])["bad", "bad", "shipped", "shipped"])
        {
            HotPatch.UseInstalled();
            Assert.StartsWith($"ui={expected} ", Content(), StringComparison.Ordinal);
            InstalledPatches.Try();
            if (expected == "shipped")
                InstalledPatches.Passed();
        }
        Sync(bad, "");
        Assert.Equal(Shipped, Content());
        Sync(Version(("ui", "mended", "whole")), "");
        Assert.StartsWith("ui=mended ", Content(), StringComparison.Ordinal);

        // Whoever sees it fail doesn't try again.
        InstalledPatches.Failed();
        HotPatch.UseInstalled();
        Assert.Equal(Shipped, Content());
    }

    [Fact]
    public void A_game_that_ended_while_files_took_their_places_goes_on_with_that()
    {
        var files = new StagedFiles(Folder, "test");
        foreach (var name in (string[])["a", "b/c"])
            files.Waiting(name).WriteAllText("new");
        foreach (var name in (string[])["a", "b/c", "old"])
            Folder.Sub(name).WriteAllText("old");
        var busy = Interrupt;
        StagedFiles.Replacing += busy;
        Assert.Throws<IOException>(() => files.Commit(["a", "b/c"], ["old"]));
        StagedFiles.Replacing -= busy;
        Assert.Equal("old", Text("a"));

        StagedFiles.FinishAll(Folder);
        Assert.Equal(("new", "new", null), (Text("a"), Text("b/c"), Text("old")));
        Assert.Empty(Folder.Sub("_updates").GetAllFiles());

        static void Interrupt() => throw new IOException("The lights went out");
    }

    [Fact]
    public void A_game_that_ended_between_two_files_goes_on_with_the_second()
    {
        var files = new StagedFiles(Folder, "test");
        foreach (var name in (string[])["a", "b"])
            files.Waiting(name).WriteAllText("new");
        Folder.Sub("a").WriteAllText("old");
        // Nothing can take the place of a folder.
        Folder.Sub("b/in the way").WriteAllText("");
        Assert.ThrowsAny<Exception>(() => files.Commit(["a", "b"], []));
        Assert.Equal("new", Text("a"));

        Folder.Sub("b").DelFolder();
        StagedFiles.FinishAll(Folder);
        Assert.Equal(("new", "new"), (Text("a"), Text("b")));
    }

    [Theory]
    [InlineData("https://updates.example.com", true)]
    [InlineData("http://127.0.0.1:8000", true)]
    [InlineData("http://updates.example.com", false)]
    [InlineData("updates.example.com", false)]
    [InlineData("file:///etc/index.xml", false)]
    public void What_an_index_says_is_only_believed_when_nobody_can_have_changed_it(string url, bool isSafe) =>
        Assert.Equal(isSafe, Record.Exception(() => UpdateServer.MustBeSafe(url)) is null);

    [Theory]
    [InlineData("../escaped")]
    [InlineData("/etc/escaped")]
    [InlineData("..\\escaped")]
    [InlineData("C:escaped")]
    [InlineData("ui.md5")]
    [InlineData("")]
    [InlineData("CON")]
    public void Names_that_no_patch_has_are_refused(string name)
    {
        Sync(Version(("ui", "new", "whole"), (name, "evil", "whole")), "");
        Assert.Single(Errors);
        Assert.Equal(Shipped, Content());
        Assert.Empty(Host.Asked);
        Assert.All(Folder.GetAllFiles(), static file => Assert.Contains("_KX", file.FullName, StringComparison.Ordinal));
    }

    /// <summary>The version is there when the game may go on.</summary>
    private void Sync(GameVersionInfo version, string answers)
    {
        screen.Answers.Clear();
        foreach (var answer in answers.Split(' ', StringSplitOptions.RemoveEmptyEntries))
            screen.Answers.Enqueue(answer);
        var clock = new ImpatientClock(Host);
        var (syncer, done) = (clock.Syncer = ResourceSyncerFactory.CreateNew(clock), false);
        screen.StartRoutine(syncer.SmartModifyGameVersionInfo(screen, version, () =>
        {
            HotPatch.ColdInit(version, syncer.GetPatchPlatform(), "test");
            syncer.DoWork(screen, version, () => done = true);
        }));
        Until(() =>
        {
            syncer.Update();
            return done;
        });
        Assert.Empty(screen.Answers);
    }

    private GameVersionInfo Version(params (string Name, string Text, string Manners)[] files) => new()
    {
        version = "1.2",
        patches = new()
        {
            version = 7,
            files = [.. files.Select(file => new Patch
            {
                name = file.Name,
                platform = "ios,desktop",
                md5 = Md5(file.Text),
                size = 0.01f,
                url = Host.Serve("/" + Uri.EscapeDataString(file.Name), file.Text, file.Manners),
            })],
        },
    };

    private void Ship(params string[] names)
    {
        foreach (var name in names)
            KXEngineEnv.StreamingAssetsPath.Sub(name).WriteAllText("shipped");
        World.Assets.BuiltIn.Add("ABMD5", new TextAsset(Encoding.UTF8.GetBytes($"ui/{Md5("shipped")}\r\nlua/{Md5("shipped")}\r\n")));
    }

    /// <summary>What the game would load now.</summary>
    private static string Content() => string.Join(' ',
        from name in (string[])["ui", "lua", "sound", "extra"]
        let file = HotPatch.GetABFilePath(name)
        where File.Exists(file)
        select $"{name}={File.ReadAllText(file)}");

    /// <summary>
    /// While the server has fallen silent in the file that is on its way, each look at the clock is a second later. The server notices
    /// late that nobody listens any more, and the next file has all the time it needs.
    /// </summary>
    private sealed class ImpatientClock(UpdateHost host) : TimeProvider
    {
        private long now;

        public IResourceSyncer? Syncer { get; set; }

        public override long GetTimestamp() =>
            host.SilentAfter is > 0 and var bytes && Syncer?.CurrentFileDownloadedSize == bytes ? now += TimestampFrequency : now;
    }
}

/// <summary>Answers what a player is asked, and remembers what happened.</summary>
public sealed class SyncScreen : Engine.Component, IResourceSynerContext
{
    /// <summary>To the questions after failures: retry or play.</summary>
    public Queue<string> Answers { get; } = [];
    public List<string> Steps { get; } = [];
    public string? Shown { get; private set; }
    public int LocalPatchVersion { get; set; }
    public string? ServerConfigStr { get; set; }

    public void ShowHotFixPanel(
        string msg, string? hotcontent, string confirmText, string cancelText, string newBtnText, string oldBtnText,
        Action? confirmCallback, Action? cancelCallback)
    {
        Shown = $"{msg} {hotcontent}";
        confirmCallback?.Invoke();
    }

    public void ShowConfirmPanel(string msg, Action? confirmCallback, Action? cancelCallback, string confirmText, string cancelText) =>
        (Answers.Dequeue() == "retry" ? confirmCallback : cancelCallback)?.Invoke();

    public void ShowMessageBox(string title, string msg, Color color, Action? callback, string buttonText) => callback?.Invoke();
    void IResourceSynerContext.StartRoutine(IEnumerator routine) => StartRoutine(routine);
    public string LoadText(string key, string source, params object?[] args) => args.Length == 0 ? source : source.f(args);

    public void OnNoNewHotPatch(IResourceSyncer reporter) => Steps.Add("nothing new");
    public void OnShowHotPatchQueryMsgBox(IResourceSyncer reporter) => Steps.Add("asked");
    public void OnPlayerConfirmDownload(IResourceSyncer reporter) { }
    public void OnPlayerDenyDownload(IResourceSyncer reporter) { }
    public void OnStartDownLoadHotPatch(IResourceSyncer reporter) => Steps.Add("download");
    public void OnShowNonWifi(IResourceSyncer reporter) { }
    public void OnPlayerConfirmNonWifiDownload(IResourceSyncer reporter) { }
    public void OnPlayerDenyNonWifiDownload(IResourceSyncer reporter) { }
    public void OnShowNetErrorDialog(IResourceSyncer reporter) => Steps.Add("failed");
    public void OnPlayerChooseExitNetError(IResourceSyncer reporter) { }
    public void OnPlayerChooseRetryNetError(IResourceSyncer reporter) { }
    public void OnPersistantPathError(IResourceSyncer reporter) { }
    public void OnSelfTestError(IResourceSyncer reporter, string message) { }
}
