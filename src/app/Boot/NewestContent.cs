using Corvane.ResourceManager;
using K7.ServerAPI;
using MLib.Files;

namespace QinglanValley;

/// <summary>The game's content, with all that updates have changed.</summary>
public sealed class NewestContent : IGameContent
{
    private const string Title = "Title", FirstScreen = "Booter";

    private static bool changed;

    /// <summary>Opens the bundles that are there when the game starts. An update may replace them while the first screens are shown.</summary>
    /// <exception cref="DirectoryNotFoundException">There are none.</exception>
    public static void Open(World world, string folder)
    {
        StagedFiles.FinishAll(KXAppEngine.PersistentDataPath);
        HotPatchTestConfig.ManualHotPatchEnabled = true;
        ManualPatches.TakeUploaded();
        GameContent.OpenBundles(world, folder, HotPatch.TryGetFilePathInPatch);
        StagedFiles.Replacing += () =>
        {
            changed = true;
            // No file can be replaced while it is open, and what was read from it stays.
            foreach (var bundle in world.Assets.Open.Where(static bundle => bundle.FilePath.IsSubOf(KXAppEngine.PersistentDataPath)).ToArray())
                bundle.Unload(destroy: false);
        };
    }

    /// <summary>Before the game's own code: over the title, which stays until the lobby opens.</summary>
    public static void LookForUpdates(World world)
    {
        _ = world.Scenes.Load(Title).Result;
        _ = world.Scenes.Load(FirstScreen, add: true).Result;
    }

    /// <summary>Then the framework's: the boot screen, which waits for the game's flow to begin.</summary>
    public static async Task OpenBootScreen(World world)
    {
        KXBootAppEx.ComplexBind(nameof(NewestContent));
        await world.Scenes.Load("Hotfix", add: true);
        if (Find(world, FirstScreen) is { } first)
            world.Scenes.Close(first);
    }

    public async Task Load()
    {
        InstalledPatches.Try();
        LocalGameHost.Begin();
        if (changed && !ResourceLoaderStatus.IsCold())
        {
            DefaultLogger.Booter.Error("应用程序编写错误：请勿在热更前从AB包加载资源。{0}", ResourceLoaderStatus.BootStackTrace);
            ResourceLoader.ShutDown("热更", keepABM: false);
        }
        await K7.BeforeSceneLoad.ColdBindAsyncWithoutBootBind(null);
        if (changed)
            ShowNewTitle(World.Current);
        LoginLogic.HostIsReady = LocalGameHost.Ready();
    }

    /// <summary>Between two frames: nobody sees it go.</summary>
    private static void ShowNewTitle(World world)
    {
        GameContent.SetDefaults(world);
        if (Find(world, Title) is not { } old)
            return;
        world.Scenes.Close(old);
        if (world.Scenes.Load(Title, add: true).Result is { } now)
            world.Scenes.Active = now;
    }

    private static Scene? Find(World world, string name) => world.Scenes.Open.FirstOrDefault(scene => scene.Name == name);
}
