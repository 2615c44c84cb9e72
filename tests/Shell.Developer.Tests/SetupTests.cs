/*
 * Feeds remote configuration documents to KXRemoteConfigUpdater and checks what they leave in the
 * options folder, the player's data folder and the cache. Most tests use Apply, which hands a JSON
 * text straight to ProcessJson; the cache test fetches from the local UpdateHost instead. Work
 * that goes on over frames is awaited with Until, which steps the World. Folders, addresses and
 * the list of applied versions are static, so the constructor and Dispose set them up and clear
 * files around each test. A second class checks the version label.
 */
using System.Net;
using System.Net.Sockets;
using System.Text;
using KXFrameWork.WebHost;
using MLib.Files;
using Resources.Tests.Patches;

namespace Shell.Developer.Tests;

public sealed class RemoteConfigTests : IDisposable
{
    private static readonly string options = KXRuntimeOptions.Folder!, cache = KXAppEngine.InTemp("RemoteConfig.json");

    private readonly World world = new();
    private readonly UpdateHost host = new();

    /// <summary>
    /// Bound once for the class and not per test, so the listener keeps its versions in a static
    /// list that the constructor empties.
    /// </summary>
    static RemoteConfigTests() => Solo<IRoomNetConfigRunner>.Bind(new Listener());

    public RemoteConfigTests()
    {
        PlatformAware.ResetMainThreadId();
        (KXRemoteIceConfig.ConfigURL, KXRemoteIceConfig.ConfigURL4Device) = (host.Address + "/all.json", host.Address + "/{0}.json");
        options.CreateDir();
        Listener.Versions.Clear();
    }

    public void Dispose()
    {
        // World and server end first, so the options folder and the cache are emptied after them
        // and the next test starts without leftovers.
        world.Dispose();
        host.Dispose();
        options.ClearDirectory();
        cache.Delete();
    }

    /// <summary>Files of the options folder before, a document, and the files afterwards.</summary>
    [Theory]
    [InlineData("", "{'Options':['A','-B'],'OptionsEx':{'C.txt':'1','-D':'2'}}", "A C.txt=1")]
    [InlineData("A B=x", "{'UnOptions':['A','-B']}", "B=x")]
    [InlineData("A -B DeviceId.txt=me", "{'ClearOptions':true,'Options':['C']}", "-B C DeviceId.txt=me")]
    [InlineData("A -B DeviceId.txt=me", "{'ClearOptionsFolder':true}", "DeviceId.txt=me")]
    [InlineData("A=a B=b C=c", "{'ClearOptionsFolder':true,'OptionsEx':{'--KeepFiles':'A|B','A':'new'},'UnOptions':['B']}", "A=a B=b")]
    [InlineData("A B", "{'SkipAndClearSavedOptions':true,'Options':['C']}", "")]
    [InlineData("A DeviceId.txt=me", "{'SkipAndKeepExOnly':true,'OptionsEx':{'DeviceId.txt':'you','C':'c'}}", "DeviceId.txt=you")]
    [InlineData("DeviceId.txt=me", "{'Options':['DeviceId.txt'],'UnOptions':['DeviceId.txt']}", "DeviceId.txt=me")]
    [InlineData("DeviceId.txt=me", "{'Options':['deviceid.txt'],'UnOptions':['DEVICEID.TXT']}", "DeviceId.txt=me")]
    [InlineData("A", "{'options':['B'],'Nobody knows':{'this':[1,2]},'Version':'2'}", "A")]
    public void A_document_changes_the_options_of_a_device(string filesBefore, string document, string filesAfter)
    {
        // An entry is a file name or name=text, and one without a text becomes an empty file: "A
        // DeviceId.txt=me" makes an empty A and a DeviceId.txt that holds "me".
        foreach (var file in filesBefore.Split(' ', StringSplitOptions.RemoveEmptyEntries))
            options.Sub(file.Split('=')[0]).WriteAllText(file.Split('=') is [_, var text] ? text : "");
        // A dash before a name turns the entry off, whether it would add, remove or write a file.
        // --KeepFiles holds A and B not only against the clearing but also against the entries of
        // the same document that would overwrite A or remove B. A document with unknown keys still
        // counts as processed, and 'options' in lower case changes nothing.
        Assert.True(Apply(document));
        // The folder is put into the notation of the cases, sorted by name, so the order of
        // writing doesn't matter.
        Assert.Equal(filesAfter, string.Join(' ', from file in options.GetAllFiles()
                                                  let text = File.ReadAllText(file.FullName)
                                                  orderby file.Name
                                                  select text == "" ? file.Name : $"{file.Name}={text}"));
    }

    /// <summary>
    /// Each name would leave the folder it is joined to: by parent steps, as an absolute path,
    /// through a symbolic link or with a backslash.
    /// </summary>
    [Theory]
    [InlineData("../escaped")]
    [InlineData("/tmp/escaped")]
    [InlineData("a/../../escaped")]
    [InlineData("link/escaped")]
    [InlineData("..\\escaped")]
    public void Hostile_names_touch_nothing(string name)
    {
        var outside = Directory.CreateTempSubdirectory();
        try
        {
            // Both places the names could lead to hold a file of that name, the folder behind the
            // link and the one above the options, so an overwrite shows as well as a deletion.
            File.WriteAllText(Path.Combine(outside.FullName, "escaped"), "mine");
            KXEngineEnv.PersistentDataPath.Sub("escaped").WriteAllText("mine");
            foreach (var folder in (string[])[options, KXEngineEnv.PersistentDataPath])
                Directory.CreateSymbolicLink(folder.Sub("link"), outside.FullName);
            // JSON knows no escape \e, so a single backslash before "escaped" would spoil the
            // document and the name would never be tried.
            var text = name.Replace(@"\", @"\\", StringComparison.Ordinal);
            // The same name goes through adding, removing, writing a text and deleting by --R with
            // an empty value.
            Assert.True(Apply($"{{'Options':['{text}'],'UnOptions':['{text}'],'OptionsEx':{{'{text}':'x','--R{text}':''}}}}"));
            Assert.Equal("mine", File.ReadAllText(Path.Combine(outside.FullName, "escaped")));
            Assert.Equal("mine", KXEngineEnv.PersistentDataPath.Sub("escaped").ReadAllText());
        }
        finally
        {
            // Without recursion this removes the link alone and leaves the folder behind it. The
            // second link, in the options folder, is left to Dispose.
            Directory.Delete(KXEngineEnv.PersistentDataPath.Sub("link"));
            KXEngineEnv.PersistentDataPath.Sub("escaped").Delete();
            outside.Delete(true);
        }
    }

    /// <summary>Who writes them can reach the game from elsewhere, or have it run code.</summary>
    [Theory]
    [InlineData("Developer.txt")]
    [InlineData("developer.TXT")]
    [InlineData("HotPatchFolder.txt")]
    [InlineData("UpdateServer.txt")]
    public void Settings_that_open_a_machine_are_made_on_it(string name)
    {
        // The path of elsewhere begins like that of the options folder but lies in a sibling
        // folder, so comparing bare beginnings would mix the two up.
        var (set, elsewhere, last) = (options.Sub("Developer.txt"), options + "2/" + name, KXEngineEnv.PersistentDataPath.Sub("last.txt"));
        set.WriteAllText("mine");
        last.Delete();
        var url = host.Serve("/open", "WebHost.Address=0.0.0.0");
        foreach (var document in (string[])
        [
            $"{{'Options':['{name}'],'OptionsEx':{{'{name}':'WebHost.Address=0.0.0.0'}}}}",
            $"{{'UnOptions':['{name}'],'OptionsEx':{{'--R_KXRuntimeOptions/{name}':'','--R_KXRuntimeOptions2/{name}':'{url}','--Rlast.txt':'{url}'}}}}",
            "{'ClearOptions':true}", "{'ClearOptionsFolder':true}", "{'SkipAndClearSavedOptions':true}",
        ])
        {
            Assert.True(Apply(document));
            // Comparing the whole folder covers both sides: the named file wasn't made, and
            // Developer.txt outlived the three documents that clear options.
            Assert.Equal([set], options.GetAllFiles().Select(static file => file.FullName));
        }
        // The download of last.txt is the final entry of its document. Waiting for it gives the
        // entry before it time to arrive, so that the missing file below means something, and
        // shows that --R does work for a harmless name.
        Until(() => last.ExistsAsFile());
        Assert.Equal("mine", set.ReadAllText());
        Assert.False(File.Exists(elsewhere));
    }

    /// <summary>
    /// Other casings and a short name like LOGIN~1.KEY are tried too, because some file systems
    /// take them for the same file.
    /// </summary>
    [Theory]
    [InlineData("Host/host.db")]
    [InlineData("host/host-1.db")]
    [InlineData("login.key")]
    [InlineData("LOGIN~1.KEY")]
    [InlineData("preferences.json")]
    [InlineData("_KXRuntimeOptions/DeviceId.txt")]
    public void Documents_dont_reach_what_belongs_to_the_player(string place)
    {
        var (mine, last) = (KXEngineEnv.PersistentDataPath.Sub(place), KXEngineEnv.PersistentDataPath.Sub("last.txt"));
        mine.WriteAllText("mine");
        last.Delete();
        var url = host.Serve("/other", "theirs");
        // Deleting comes before overwriting, and last.txt comes at the end to show when the
        // downloads have had their turn.
        Assert.True(Apply($"{{'OptionsEx':{{'--P{place}':'','--R{place}':'{url}','--Rlast.txt':'{url}'}}}}"));
        Until(() => last.ExistsAsFile());
        Assert.Equal("mine", mine.TryReadAllText());
    }

    [Fact]
    public void A_game_answers_developers_as_soon_as_a_document_wants_it()
    {
        // Port 0 lets the system choose a free port. The listener has to stop again before the
        // game can use the number.
        using var free = new TcpListener(IPAddress.Loopback, 0);
        free.Start();
        var port = ((IPEndPoint)free.LocalEndpoint).Port;
        free.Stop();
        KXWebHostDefaultServerConfig.AccessKey = "a key for tests";
        try
        {
            Assert.True(Apply($"{{'Options':['WebHostConfigByRemote'],'WebHostPort':{port}}}"));
            // No frame is stepped after Apply, so the server has to be listening by the time the
            // document is processed.
            Assert.Equal("false", KXWebHostRPCClient.Call<string>(false, "127.0.0.1", (uint)port, "_KX_Pellix_FileExist", true, "nothing"));
            Assert.True(WebHostBooter.HasStarted);
        }
        finally
        {
            // Dispose ends only the World and the UpdateHost, so the game's own server is stopped
            // here, even after a failed assertion.
            KXWebHostDefaultServer.Stop("test");
        }
    }

    /// <summary>On some systems the program lies in one of the folders that documents reach.</summary>
    [Theory]
    [InlineData("Game.dll", true)]
    [InlineData("GameHost/x.json", true)]
    [InlineData("_KXTemp/ModInstall.zip", false)]
    public void The_program_itself_is_code(string place, bool isCode)
    {
        // These places count as code only below the program's own folder, and _KXTemp doesn't
        // count even there.
        Assert.Equal(isCode, FileCommands.IsCode(AppContext.BaseDirectory, place));
        Assert.False(FileCommands.IsCode(KXEngineEnv.PersistentDataPath, place));
    }

    [Fact]
    public void Documents_send_and_delete_files_but_no_code()
    {
        var (old, code) = (KXEngineEnv.PersistentDataPath.Sub("old.txt"), KXEngineEnv.PersistentDataPath.Sub("CodeBooter/H.txt"));
        old.WriteAllText("old");
        code.WriteAllText("safe");
        var url = host.Serve("/new", "new");
        // An empty value deletes the file and a URL downloads to it. The entries for CodeBooter
        // try to overwrite, to delete under another casing and to write deeper down below
        // _updates; none may have an effect.
        Assert.True(Apply($"{{'OptionsEx':{{'--Rold.txt':'','--RMods/new.txt':'{url}','--RCodeBooter/H.txt':'{url}','--RcodeBooter/H.txt':'','--R_updates/x/CodeBooter/H.txt':'{url}'}}}}"));
        // Comparing the text and not just the existence also waits until the file is written to
        // its end.
        Until(() => KXEngineEnv.PersistentDataPath.Sub("Mods/new.txt").TryReadAllText() == "new");
        Assert.False(File.Exists(old));
        Assert.False(Directory.Exists(KXEngineEnv.PersistentDataPath.Sub("_updates")));
        Assert.Equal("safe", code.ReadAllText());
    }

    /// <summary>What is cached, what the server has for this device and for all, which versions are applied, and what is cached then.</summary>
    [Theory]
    [InlineData("", "", "1", "1", "1")]
    [InlineData("1", "2", "3", "1 2", "2")]
    [InlineData("1", "1", "3", "1", "1")]
    [InlineData("1", "bad", "3", "1 3", "3")]
    [InlineData("1", "", "", "1", "1")]
    [InlineData("1", "down", "3", "1", "1")]
    [InlineData("bad", "", "3", "3", "3")]
    [InlineData("", "bad", "bad", "", "")]
    public void The_last_good_document_applies_until_a_new_one_comes(string cached, string device, string all, string applied, string cachedAfter)
    {
        if (cached != "")
            cache.WriteAllText(Document(cached));
        Serve($"/{PlatformAware.DeviceId}.json", device);
        Serve("/all.json", all);
        var update = KXActionMB.Instance.StartRoutine(KXRemoteConfigUpdater.UpdateFromServerAsync(skipLocal: false));
        Until(() => update.IsDone);
        // With 1 cached, "bad" for the device and 3 for all, the cached 1 applies first, the
        // device's document can't be read, and 3 is applied and cached. The same version isn't
        // applied twice, and a dropped connection ends the search, so "1", "down", "3" stays at 1.
        Assert.Equal(applied, string.Join(' ', Listener.Versions));
        Assert.Equal(cachedAfter == "" ? null : Document(cachedAfter), cache.TryReadAllText());

        // An empty version is answered with 404 and "down" with a hangup, while "bad" arrives
        // whole but is no JSON. That keeps a missing document, a broken connection and a broken
        // document apart.
        void Serve(string path, string version) => host.Serve(path, Document(version), version is "" ? "404" : version is "down" ? "hangup" : "whole");
        static string Document(string version) => version is "bad" ? version : $"{{\"Version\":\"{version}\"}}";
    }

    /// <summary>
    /// Documents are written with single quotes to stay readable in C# strings. Each one becomes a
    /// double quote, so a document can't contain an apostrophe.
    /// </summary>
    private static bool Apply(string document) =>
        KXRemoteConfigUpdater.ProcessJson("test", Encoding.UTF8.GetBytes(document.Replace('\'', '"')));

    /// <summary>
    /// The condition is checked before the first step, and the sleep between frames leaves time to
    /// servers and downloads on other threads. After a minute the test fails instead of hanging.
    /// </summary>
    private void Until(Func<bool> condition)
    {
        for (var start = Environment.TickCount64; !condition(); Thread.Sleep(1))
        {
            Assert.True(Environment.TickCount64 - start < 60_000, "It never happened");
            world.Step();
        }
    }

    private sealed class Listener : IRoomNetConfigRunner
    {
        public static List<string> Versions { get; } = [];

        public void OnRoomNetConfigRemoteGot(KXRemoteConfigDTO config) => Versions.Add(config.Version ?? "");
    }
}

/// <summary>
/// Each test resets the static version marks on both sides, so neither an earlier server nor this
/// test shows up in the label of another.
/// </summary>
public sealed class LabelTests : IDisposable
{
    private readonly World world = new();

    public LabelTests()
    {
        PlatformAware.ResetMainThreadId();
        // A server that some other test started may have left its mark.
        KXSpecialVersionInfo.Reset();
    }

    public void Dispose()
    {
        KXSpecialVersionInfo.Reset();
        world.Dispose();
    }

    [Fact]
    public void Only_what_is_special_is_shown()
    {
        SpecialVersionBooter.Fill();
        SpecialVersionBooter.ShowIf();
        // The base version alone isn't special, so it appears only together with a mark.
        Assert.Equal("", ScreenLabel.Instance.Message);

        SpecialVersionBooter.AddAndShow("FTP2121");
        SpecialVersionBooter.AddAndShow("DEV");
        Assert.Equal($"{KXBasic.KXVersion}|FTP2121|DEV", ScreenLabel.Instance.Message);
        SpecialVersionBooter.RemoveStartAndShow("FTP");
        Assert.Equal($"{KXBasic.KXVersion}|DEV", ScreenLabel.Instance.Message);
    }
}
