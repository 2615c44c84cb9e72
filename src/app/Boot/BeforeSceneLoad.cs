using Corvane.ResourceManager;
using Corvane.ResourceManager.Impl;
using KXFrameWork.ConfigTable;
using KXProtoBuf;
using RV58.Bean;

namespace K7;

/// <summary>
/// Everything that has to be there before the first scene: the framework, the tables, the content of battles. It is done once,
/// in whichever way is asked for first. Progress is what is being done, and how far all of it is, 0 to 1.
/// </summary>
public static class BeforeSceneLoad
{
    /// <summary>Every start shows it, so it costs nothing to try whether it can be loaded.</summary>
    private const string TitlePicture = "Assets/BuildSource/UIResource/Backgrounds/login.jpg";

    /// <summary>What an update changes in single methods.</summary>
    private const string PatchFolder = "Assets/BuildSource/Patches/";

    private static bool _Inited;

    public static async Task ColdBindAsyncWithoutBootBind(Action<string, float>? progress)
    {
        if (_Inited)
            return;
        _Inited = true;
        await Load(progress);
        await Tell(progress, "正在加载脚本补丁", 0.99f);
        LoadFixPatches();
        await Tell(progress, "完成加载，进入游戏", 1);
    }

    /// <summary>Loads everything for a boot screen that waits for scripts, too.</summary>
    public static async Task ColdBindAsync(Action<string, float>? progress)
    {
        if (_Inited)
            return;
        _Inited = true;
        await Load(progress);
        progress?.Invoke("正在加载热更脚本", 0.99f);
        await Tell(progress, "完成加载，进入游戏", 1);
    }

    /// <summary>For programs without frames that could go on meanwhile: only the content of battles comes later.</summary>
    public static void ColdBind()
    {
        if (_Inited)
            return;
        _Inited = true;
        Boot(hasFrames: false);
        DirectProtoBufTools.SafeWarmUpPBEx();
        ConfigTable.DisposeAndCreateNew();
        ConfigTable.InitSync(null);
        CheckTables();
        LoadBattleAssets(null).CatchAndLogFatal("未捕获异常", DefaultLogger.Uncatched);
    }

    /// <summary>Ends when it is known that there are any.</summary>
    public static Task LoadBattleAssets(Action<string, float>? progress) => AwaitBattleAssets(progress, ReadBattleAssets());

    private static async Task Load(Action<string, float>? progress)
    {
        await Tell(progress, "正在初始化KXF", 0.1f);
        Boot(hasFrames: true);

        // Other threads do all of this while the frames go on.
        ConfigTable.DisposeAndCreateNew();
        if (KXRuntimeOptions.Has("ConfigTable_SyncLoad"))
            ConfigTable.ForceReSync(null, update: false);
        else
            ConfigTable.StartInitAsync(null);
        var battleAssets = ReadBattleAssets();

        await Tell(progress, "正在初始化配置表", 0.2f);
        var start = SharedG.TS;
        while (!ConfigTable.IsInited())
        {
            await Tell(progress, "正在加载配置表", 0.3f + 0.4f * Math.Min(1, SharedG.SinceSF(start) / 1.5f));
            // The first frame takes long, so this looks between its stages, too.
            if (progress is null)
                await Task.Yield();
        }
        CheckTables();
        await AwaitBattleAssets(progress, battleAssets);
    }

    private static void Boot(bool hasFrames)
    {
        KXBootAppEx.ComplexBind("K7.BeforeSceneLoad");
        MWPBConfig.DisableAutoCompile = false;
        if (KXRuntimeOptions.Has("EnableModInstall"))
            ModFacadeInner.TryInstallMods();
        ModPathHelper.PrepareStreamedMods();
        if (ModsAtStart.Begin() is { } reason)
            SpecialVersionBooter.AddAndShow(reason);
        // Before anything of them is read.
        if (hasFrames && ModsAtStart.HasMods)
            ModsAtWork.Watch(World.Current);
        ResourceLoader.WarmUp("K7.BeforeSceneLoad");
    }

    private static void CheckTables()
    {
        if (ConfigTable.Status != LoadStatus.OK)
            throw new InvalidDataException($"配置表加载失败[{ConfigTable.Status}]");
        ModTables.Refresh();
        CTSelfTester.Do();
    }

    private static Task ReadBattleAssets() => Task.Run(static async () =>
    {
        await BattleAssetLoader.InitASync(true);
        await BattleAssetLoaderFixture.TestAsync();
        await BattleAssetLoaderFixture.DoAddressable();
    });

    private static async Task AwaitBattleAssets(Action<string, float>? progress, Task reading)
    {
        await Tell(progress, "正在加载战斗资源", 0.8f);
        await reading;
        NameHeroes();
        await Tell(progress, "正在自测资源加载", 0.9f);
        // The answer is for the log: no start waits for it.
        ResourceLoader.LoadAssetAsync<Sprite>(TitlePicture, static picture =>
        {
            if (picture is null)
                DefaultLogger.Test.Error("传统资源加载测试失败");
            else
                DefaultLogger.Test.Success("传统资源加载测试通过");
        });
    }

    /// <summary>In fights a hero is called as everywhere else, on journeys, too.</summary>
    private static void NameHeroes()
    {
        foreach (var hero in ConfigTable.GetAll<Hero>())
        {
            foreach (var key in new[] { hero.key, hero.key + "PVE" })
            {
                if (BattleAssetLoader.Get<RoleAsset>(key) is { } role)
                    role.Name = hero.showname ?? role.Name;
            }
        }
    }

    /// <summary>A screen that shows it gets a frame to do so.</summary>
    private static async ValueTask Tell(Action<string, float>? progress, string what, float how)
    {
        BootProgressHelper.Record(what);
        if (progress is null)
            return;
        progress(what, how);
        await Frame.Next();
    }

    /// <summary>Applies the patches in their order. One that fails ends the boot: the next one may build on it.</summary>
    public static void LoadFixPatches()
    {
        const string Begin = "加载脚本补丁";
        EngineConsole.Info(Begin);
        foreach (var patch in ResourceLoader.LoadAllAssetEx<TextAsset>(PatchFolder, topOnly: true, ".bytes"))
        {
            EngineConsole.Info(Begin + " " + patch.Name);
            var done = $"{patch.Name} {patch.Bytes.Length}";
            if (KXRuntimeOptions.Has("MethodPatch_Fake"))
            {
                Mini.Info(done);
                continue;
            }
            if (Solo<IMethodPatcher>.One is not { } patcher)
            {
                Mini.Warn("没有IMethodPatcher，跳过补丁 {0}", done);
                continue;
            }
            EngineConsole.Info("loading " + patch.Name);
            var start = SharedG.TS;
            using (var content = new MemoryStream(patch.Bytes, writable: false))
                patcher.Load(content, checkNew: true);
            done = FormattableString.Invariant($"{done} {SharedG.SinceSF(start):F3}秒");
            EngineConsole.Info(done);
            Mini.Info(done);
        }
    }
}

/// <summary>Changes single methods of the running game. The platform has no such thing: a program that does binds it before the boot.</summary>
public interface IMethodPatcher : ISolo
{
    /// <param name="checkNew">Refuses a patch for code that isn't there any more.</param>
    void Load(Stream patch, bool checkNew);
}
