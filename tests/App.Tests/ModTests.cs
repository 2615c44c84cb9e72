using System.Diagnostics;
using System.Net;
using System.Net.Sockets;
using Corvane.ResourceManager;
using Corvane.ResourceManager.Impl;
using Engine;
using K7;
using K7.BattleSystem;
using K7.GameMap;
using K7.ServerAPI;
using KXFrameWork.ConfigTable;
using KXFrameWork.Scut.RPC;
using KXFrameWork.WebHost;
using MLib.Files;
using RV58.Bean;

namespace App.Tests;

/// <summary>A mod from its author's folder into the running game, and out again.</summary>
[Collection(WholeGame.Tests)]
public sealed class ModTests(WholeGame game) : IDisposable
{
    private const string Cover = "Assets/BuildSource/CardCover/shi_pan.png", Mod = "qinglan#lantern_feast#1.0";

    private static readonly DirectoryInfo output = new(AppContext.BaseDirectory);
    private static readonly string
        tool = Path.Combine(output.Parent!.Parent!.FullName, "Mods", output.Name, "Mods.dll"),
        samples = Path.GetFullPath("../../../../samples", output.FullName);

    private string said = "";
    private readonly string work = Directory.CreateTempSubdirectory("mods").FullName;

    public void Dispose()
    {
        ModPathHelper.AllModDeployRoot.ClearDirectory();
        ModFacade4App.HalfRestartResourceLoader("tests");
        Directory.Delete(work, recursive: true);
    }

    [Fact]
    public void A_mod_replaces_a_name_a_picture_and_a_script_for_as_long_as_it_is_there()
    {
        game.NewPlayer();
        var before = Seen();
        Assert.Equal(("石磐", "石磐", Cover), (before.Name, before.Speaker, before.Picture));

        ModFacadeInner.InstallMods(Pack("mod").ReadAllBytes());
        var changed = new List<string>();
        ModFacade4App.HalfRestartResourceLoader("tests", changes => changed.AddRange(changes.Select(change => change.Key)));
        Assert.Contains(Cover, changed);
        Assert.Equal(("点灯石磐", "点灯石磐", $"Assets/ZelUser.Mod/{Mod}/ABS/shi_pan.png", "灯，别动。"), Seen());
        Assert.False(ModFacadeInner.HasOtherBattles);
        Assert.Equal(("点灯石磐", "点灯石磐"), InFights());
        // Errors tell whose script it is.
        Assert.Equal(Mod + "/RES/shi_pan.lua", ScriptFiles.NameOf("chat_heros/shi_pan"));
        // What it doesn't change stays.
        Assert.Equal("守护,近战", ConfigTable.Get<Hero>("shi_pan")!.tags);

        ModPathHelper.AllModDeployRoot.Sub(Mod).DelFolder();
        ModFacade4App.HalfRestartResourceLoader("tests");
        Assert.Equal(before, Seen());
        Assert.Equal(("石磐", "石磐"), InFights());
        Assert.Empty(game.Errors);

        // They are read when the game starts.
        (string?, string?) InFights()
        {
            var loading = BeforeSceneLoad.LoadBattleAssets(null);
            game.Until(() => loading.IsCompleted);
            return (BattleAssetLoader.Get<RoleAsset>("shi_pan")?.Name, BattleAssetLoader.Get<RoleAsset>("shi_panPVE")?.Name);
        }
    }

    [Fact]
    public void The_game_goes_on_without_a_mod_that_is_broken()
    {
        game.NewPlayer();
        var before = Seen();
        ModFacadeInner.InstallMods(Pack("mod").ReadAllBytes());
        var mod = ModPathHelper.AllModDeployRoot.Sub(Mod);
        mod.Sub("_StreamingAssets").GetTopFiles("*index*")[0].FullName.WriteAllText("damaged");
        ModPathHelper.AllModDeployRoot.Sub("ab#needs_it#1/Interface/requires.txt").WriteAllText(Mod);
        ModFacade4App.HalfRestartResourceLoader("tests");
        Assert.Empty(ModFacadeInner.LoadedMods);
        Assert.Equal(before, Seen());

        // Damaged rows alone cost no more than the rows.
        mod.DelFolder();
        ModFacadeInner.InstallMods(Pack("mod").ReadAllBytes());
        mod.Sub("_StreamingAssets/listver_kxframework_cevalues.bytes").WriteAllText("damaged");
        ModFacade4App.HalfRestartResourceLoader("tests");
        Assert.Equal(before.Name, Seen().Name);
        Assert.NotEqual(before.Picture, Seen().Picture);
        game.Errors.Clear();
    }

    [Fact]
    public void A_game_that_mods_have_ended_is_followed_by_one_without_them()
    {
        const string Once = "上次游戏中断，这次停用", Off = "两次卡住游戏，换掉前停用";
        Assert.Null(ModsAtStart.Begin());
        ModPathHelper.AllModDeployRoot.Sub("ab#heavy#1/Interface/Name.txt").WriteAllText("heavy");
        try
        {
            // It is closed while the lobby loads, and in the lobby. Then it fails there.
            Assert.Null(Play(ModsAtStart.Left, isLoading: true));
            Assert.Equal(Once, Play(ModsAtStart.Left));
            Assert.Equal([], ModFacade4App.IncludedMods);
            Assert.Null(Play(ModsAtStart.Left));
            Assert.Null(Play(static () => { }));
            Assert.Equal(Once, Play(ModsAtStart.Left));

            Assert.Null(Play(ModsAtStart.HeldUp));
            Assert.Equal(Once, Play(ModsAtStart.Left));
            Assert.Null(Play(ModsAtStart.HeldUp));
            Assert.Equal(Off, Play(ModsAtStart.Left));
            Assert.Equal(Off, Play(ModsAtStart.Left));
            Directory.Move(ModPathHelper.AllModDeployRoot.Sub("ab#heavy#1"), ModPathHelper.AllModDeployRoot.Sub("ab#heavy#2"));
            Assert.Null(Play(ModsAtStart.Left));
        }
        finally
        {
            ModFacade4App.IncludedMods = null;
        }

        static string? Play(Action end, bool isLoading = false)
        {
            var told = ModsAtStart.Begin();
            ModsAtStart.IsLoading = isLoading;
            end();
            return told;
        }
    }

    [Fact]
    public void Battles_keep_what_a_mod_replaced_by_something_that_cant_be_read()
    {
        const string Folder = "Assets/BuildSource/BattleAssets", Role = "RoleAsset/shi_pan.yaml";
        var before = Text();
        var mod = ModPathHelper.AllModDeployRoot.Sub("ab#roles#1");
        mod.Sub("RES/shi_pan.yaml").WriteAllText("Nam: 灯");
        mod.Sub("Interface/overrides.txt").WriteAllText($"RES/shi_pan.yaml > :/BuildSource/BattleAssets/{Role}\nRES/shi_pan.yaml > :/BuildSource/BattleAssets/RoleAsset/new.yaml");
        ModFacade4App.HalfRestartResourceLoader("tests");
        Assert.Equal(["ab#roles#1"], ModFacadeInner.LoadedMods);
        Assert.Equal(before, Text());

        game.Errors.Clear();

        string Text() => string.Join('\n', game.World.Complete(The<IBattleAssetSource>.One.LoadAssetsInFolderAsync(Folder)));
    }

    [Fact]
    public void Developers_send_mods_to_a_running_game_if_it_lets_them()
    {
        game.NewPlayer();
        var archive = Pack("mod").ReadAllBytes();
        Assert.Equal("MOD当前无法上传", ModFacadeInner.UploadModsRemoteOld(archive));
        if (Solo<IModUploadCheck>.NotExists)
            Solo<IModUploadCheck>.Bind(new Doorkeeper());
        Doorkeeper.LetsIn = true;
        try
        {
            Assert.Equal("success", FromOutside(() => ModFacadeInner.UploadModsRemoteOld(archive)));
            Assert.Equal([Mod], ModFacadeInner.LoadedMods);
            Assert.StartsWith("压缩包不能用，拒绝安装。", FromOutside(() => ModFacadeInner.UploadModsRemoteOld(archive[..1000])));
            Assert.Equal("点灯石磐", Seen().Name);
            Assert.Equal("success", FromOutside(ModFacadeInner.ClearAllModsRemote));
            Assert.Equal("石磐", Seen().Name);
        }
        finally
        {
            Doorkeeper.LetsIn = false;
        }
        game.Errors.Clear();
    }

    [Fact]
    public void Designers_send_rows_to_a_running_game()
    {
        game.NewPlayer();
        var row = ConfigTable.Get<Hero>("shi_pan")!.ToXMLG().Replace("石磐", "点灯石磐", StringComparison.Ordinal);
        DorrinTolvarDefault.AddAssemblies(nameof(ModTests), typeof(KXEngineDbgService).Assembly);
        KXWebHostDefaultServerConfig.AccessKey = "tests";
        KXWebHostDefaultServer.Start(nameof(ModTests), FreePort());
        try
        {
            T? Call<T>(string method, params object[] args) => KXWebHostRPCClient.Call<T>(false, "127.0.0.1", KXWebHostDefaultServer.Port, method, args);
            Assert.Equal("success", FromOutside(() => Call<string>("UploadXMLAndUpdateConfigTableV1MainThread",
                new Dictionary<string, string> { ["heroes.xml"] = $"<root>{row[row.IndexOf("<hero", StringComparison.Ordinal)..]}</root>" }, 7L, false, false)!));
            Assert.Equal("点灯石磐", ConfigTable.Get<Hero>("shi_pan")!.showname);
            Assert.Equal(7, Call<Boxed<long>>("GetXMLLastUpdate")!.Value);
        }
        finally
        {
            // Other tests need the rows that the first upload took away.
            ConfigTable.ForceReSync(null, update: false);
            KXWebHostDefaultServer.Stop(nameof(ModTests));
            KXWebHostDefaultServerConfig.AccessKey = null;
            ConfigTable.ForceReSync(null, update: false);
        }
        game.Errors.Clear();
    }

    private static int FreePort()
    {
        using var probe = new TcpListener(IPAddress.Loopback, 0);
        probe.Start();
        return ((IPEndPoint)probe.LocalEndpoint).Port;
    }

    private string FromOutside(Func<string> call)
    {
        var answer = Task.Run(call);
        game.Until(() => answer.IsCompleted);
        return answer.Result;
    }

    private sealed class Doorkeeper() : ModUploadCheck(false)
    {
        public static bool LetsIn { get; set; }
        public override bool CanModifyMod() => LetsIn;
    }

    /// <summary>What the player sees of the hero, and hears from him.</summary>
    private (string? Name, string Speaker, string Picture, string Words) Seen()
    {
        LuaExecutor.DoString("math.random = function() return 1 end");
        LuaExecutor.ExecuteLuaFileSimple("chat_heros/shi_pan");
        var text = "";
        game.Until(() => UIManager.Instance.GetWindow<SimpleDialogUI>() is { } dialog && (text = dialog.m_DialogContent.Text).Length > 0);
        game.Clear();
        return (ConfigTable.Get<Hero>("shi_pan")!.showname, text.Split('<', '>')[2], game.World.Assets.Get<Sprite>(Cover)!.Key, text.Split('\n')[^1]);
    }

    [Fact]
    public void A_mod_puts_its_own_things_into_a_window_of_the_game()
    {
        game.NewPlayer();
        var folder = work.Sub("window");
        EasySyncEx.Mirror(samples.Sub("mod"), folder);
        folder.Sub("ABS/windows/HintInfoWindow.prefab").WriteAllText($$"""
            use: ~/Prefabs/UI/HintInfoWindow.prefab
            /Lantern: {size: [80, 110], Image: Assets/ZelUser.Mod/{{Mod}}/ABS/shi_pan.png}
            """);
        folder.Sub("Interface/overrides.txt").WriteAllText("ABS/windows/* > :/BuildSource/Prefabs/UI/*");
        Assert.Equal("", Build(folder, work.Sub("window.zip")));
        ModFacadeInner.InstallMods(work.Sub("window.zip").ReadAllBytes());
        ModFacade4App.HalfRestartResourceLoader("tests");

        var window = UIManager.Instance.ShowWindow<HintInfoWindow>()!;
        window.Show("灯会", "开始了");
        game.Wait(0.5f);
        Assert.Equal($"Assets/ZelUser.Mod/{Mod}/ABS/shi_pan.png", window.Owner.Find("Lantern")!.Get<Image>()!.Sprite!.Key);

        // What is on the screen stays there, or is left blank.
        ModPathHelper.AllModDeployRoot.ClearDirectory();
        ModFacade4App.HalfRestartResourceLoader("tests");
        game.Wait(0.5f);
        Assert.Empty(game.Errors);
        game.Clear();
        Assert.Null(UIManager.Instance.ShowWindow<HintInfoWindow>()!.Owner.Find("Lantern"));
        Assert.Empty(game.Errors);
    }

    [Fact]
    public void There_are_no_ranked_matches_while_a_mod_changes_how_they_are_fought()
    {
        game.NewPlayer();
        var mod = ModPathHelper.AllModDeployRoot.Sub("ab#quick#1");
        mod.Sub("RES/now.lua").WriteAllText("LuaBridge.StartMatch()");
        mod.Sub("Interface/overrides.txt").WriteAllText("RES/now.lua > :/BuildSource/lua/system_triggers/on_enter_pvp.lua");
        ModFacade4App.HalfRestartResourceLoader("tests");
        LuaExecutor.ExecuteLuaFileSimple("system_triggers/on_enter_pvp");
        game.Until(() => game.IsOpen<MatchingPanel>());
        game.Tap(game.Window<MatchingPanel>().m_CancelButton);
        game.Until(() => !game.IsOpen<MatchingPanel>());

        mod.Sub("RES/empty.yaml").WriteAllText("{}");
        mod.Sub("Interface/overrides.txt").WriteAllText("RES/empty.yaml > :/BuildSource/BattleAssets/CardAsset/new.yaml");
        ModFacade4App.HalfRestartResourceLoader("tests");
        Assert.False(ModFacadeInner.HasOtherBattles);
        mod.Sub("Interface/overrides.txt").WriteAllText("RES/empty.yaml > :/BuildSource/Battle/Prefabs/Card.prefab\nRES/now.lua > :/BuildSource/lua/system_triggers/on_enter_pvp.lua");
        ModFacade4App.HalfRestartResourceLoader("tests");
        LuaExecutor.ExecuteLuaFileSimple("system_triggers/on_enter_pvp");
        Assert.Contains("论剑暂不开放", game.Question);
        game.Tap(game.Window<MessageBox>().m_ConfirmButton);
        Assert.False(game.IsOpen<MatchingPanel>());
        ModPathHelper.AllModDeployRoot.ClearDirectory();
        ModFacade4App.HalfRestartResourceLoader("tests");
        Assert.Empty(game.Errors);
    }

    /// <summary>One for developers would ask any address on the net.</summary>
    [Fact]
    public void A_mods_window_has_no_parts_that_reach_beyond_the_game()
    {
        game.NewPlayer();
        var folder = work.Sub("window");
        EasySyncEx.Mirror(samples.Sub("mod"), folder);
        folder.Sub("ABS/Lantern.prefab").WriteAllText("{size: [10, 10], Image: , Button: , Booter.Test: {Address: \"http://127.0.0.1/\", Button: .}}");
        Assert.Equal("", Build(folder, work.Sub("window.zip")));
        ModFacadeInner.InstallMods(work.Sub("window.zip").ReadAllBytes());
        ModFacade4App.HalfRestartResourceLoader("tests");
        var lantern = game.World.Assets.Get<SceneObject>($"Assets/ZelUser.Mod/{Mod}/ABS/Lantern.prefab")!;
        Assert.Equal([typeof(Image), typeof(Button)], lantern.Components.Select(part => part.GetType()));
        game.Errors.Clear();
    }

    /// <summary>A picture, a template and rows of one mod, none of which the sample replaces in this way.</summary>
    [Fact]
    public void Plain_pictures_templates_and_rows_take_the_place_of_the_games()
    {
        var folder = work.Sub("more");
        EasySyncEx.Mirror(samples.Sub("mod"), folder);
        folder.Sub("RES").CreateDir();
        File.Copy(samples.Sub("mod/ABS/shi_pan.png"), folder.Sub("RES/coin.png"));
        folder.Sub("ABS/Mist.prefab").WriteAllText("{size: [10, 10]}");
        folder.Sub("Rows/RpgSceneBean.yaml").WriteAllText("- {id: sc_lantern, chapter: ch_qinglan, displayName: 灯会, assetPath: Assets/BuildSource/Maps/shanlu}");
        folder.Sub("Interface/overrides.txt").WriteAllText("RES/coin.png > :/BuildSource/Icons_Items/coin.png\nABS/Mist.prefab > :/BuildSource/Prefabs/UI/Title/Mist.prefab");
        Assert.Equal("", Build(folder, work.Sub("more.zip")));
        Assert.Contains("Mist.prefab stays as it is in Title.scene", said);
        Assert.Contains("overrides.txt(1,1): note: coin.png has 344 x 480 pixels, and what it replaces has 72 x 72", said);
        ModFacadeInner.InstallMods(work.Sub("more.zip").ReadAllBytes());
        ModFacade4App.HalfRestartResourceLoader("tests");

        Assert.Equal($"Assets/ZelUser.Mod/{Mod}/RES/coin.png", game.World.Assets.Get<Sprite>("Assets/BuildSource/Icons_Items/coin.png")!.Key);
        Assert.NotNull(game.World.Scenes.Load("Title", add: true).Result);
        game.World.Scenes.Close(game.World.Scenes.Open.Last(scene => scene.Name == "Title"));

        // The host begins with the rows of the mods, and knows their places.
        game.Kill();
        game.NewPlayer();
        Assert.True(game.World.Complete(GameHostApiCtrl.Current!.SwitchToSceneInChapter("sc_lantern")));
        Assert.Empty(game.Errors);
        ModPathHelper.AllModDeployRoot.ClearDirectory();
        ModFacade4App.HalfRestartResourceLoader("tests");
        game.Kill();
    }

    [Fact]
    public void An_author_learns_what_fights_wont_do_for_him()
    {
        var folder = work.Sub("endless");
        EasySyncEx.Mirror(samples.Sub("mod"), folder);
        const string Skill = "Assets/BuildSource/BattleAssets/SkillAsset/qi_ye_auto.yaml";
        folder.Sub("RES/auto.yaml").WriteAllText(samples.Sub("../content").Sub(Skill).ReadAllText().Replace("For: 3", "For: 2000000000", StringComparison.Ordinal));
        folder.Sub("Interface/overrides.txt").WriteAllText("RES/auto.yaml > :/BuildSource/BattleAssets/SkillAsset/qi_ye_auto.yaml");
        Assert.Equal("", Build(folder, work.Sub("endless.zip")));
        Assert.Contains("auto.yaml(14,10): error CONTENT: For: 2000000000 is more than 1000", said);
    }

    [Fact]
    public void An_author_learns_where_his_mistakes_are()
    {
        var folder = work.Sub("faulty");
        EasySyncEx.Mirror(samples.Sub("mod"), folder);
        folder.Sub("Interface/overrides.txt").WriteAllText("RES/shi_pan.lua > :/BuildSource/lua/chat_heros/shi_pam.lua\nABS/none.png > :/BuildSource/none.png\nABS/shi_pan.png > BuildSource/CardCover/shi_pan.png\nABS/shi_pan.png : :/BuildSource/CardCover/shi_pan.png");
        var problems = Build(folder, work.Sub("faulty.zip"));
        Assert.Contains("overrides.txt(1,1): error CONTENT: the game has no Assets/BuildSource/lua/chat_heros/shi_pam.lua; did you mean", problems);
        Assert.Contains("overrides.txt(2,1): error CONTENT: the mod has no ABS/none.png", problems);
        Assert.Contains("overrides.txt(3,1): error CONTENT: \"BuildSource\" is no name of a mod", problems);
        Assert.Contains("overrides.txt(4,1): error CONTENT: there is no \">\"", problems);

        folder.Sub("Rows/Hero.yaml").WriteAllText("- {key: shi_pan, shownam: 灯}");
        Assert.Contains("Hero.yaml(1,18): error CONTENT: Hero shi_pan has no member shownam", Build(folder, work.Sub("faulty.zip")));
        folder.Sub("Rows/Hero.yaml").WriteAllText("- {key: shi_pan, showname: 灯}");
        folder.Sub("Rows/Gamecard.yaml").WriteAllText("- {key: shi_pan, showname: 灯, quality: SSR}");
        folder.Sub("Rows/GamecardUpgrade.yaml").WriteAllText("- {level: 2, money: -1000}");
        problems = Build(folder, work.Sub("faulty.zip"));
        Assert.Contains("Gamecard.yaml(1,31): error CONTENT: Gamecard shi_pan: quality isn't for mods", problems);
        Assert.Contains("GamecardUpgrade.yaml(1,4): error CONTENT: GamecardUpgrade 2: level isn't for mods", problems);
        Assert.False(work.Sub("faulty.zip").ExistsAsFile());
    }

    [Fact]
    public void A_broken_picture_and_a_mod_that_lacks_another_are_refused_by_name()
    {
        var folder = work.Sub("faulty");
        EasySyncEx.Mirror(samples.Sub("mod"), folder);
        folder.Sub("RES/coin.png").WriteAllText("no picture");
        Assert.Contains("RES/coin.png(1,1): error CONTENT: This is no readable PNG or JPEG picture", Build(folder, work.Sub("faulty.zip")));
        File.Delete(folder.Sub("RES/coin.png"));

        // Others may have it.
        folder.Sub("Interface/requires.txt").WriteAllText("qinglan#bells#1.0");
        Assert.Equal("", Build(folder, work.Sub("faulty.zip")));
        Assert.Equal($"{Mod} needs qinglan#bells#1.0, which isn't among the mods of the game on this machine", Build(folder).Trim());
    }

    /// <summary>A sample as its author sends it.</summary>
    private string Pack(string sample)
    {
        var archive = work.Sub(sample + ".zip");
        Assert.Equal("", Build(samples.Sub(sample), archive));
        return archive;
    }

    /// <returns>What the tool has to say against the mod.</returns>
    private string Build(string folder, params string[] archive)
    {
        var start = new ProcessStartInfo("dotnet", [tool, folder, .. archive]) { RedirectStandardError = true };
        start.Environment["XDG_DATA_HOME"] = work;
        start.RedirectStandardOutput = true;
        using var process = Process.Start(start)!;
        var output = process.StandardOutput.ReadToEndAsync();
        var problems = process.StandardError.ReadToEnd();
        said = output.Result;
        process.WaitForExit();
        return problems;
    }
}
