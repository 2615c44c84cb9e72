using MLib.Files;

namespace Resources.Tests.Mods;

/// <summary>What authors do in an editor.</summary>
public class AuthoringTests
{
    private const string Mod = "ab#lantern#1";

    private static void Write(string root, params string[] files)
    {
        foreach (var file in files)
            root.Sub(file).WriteAllText(file);
    }

    [Fact]
    public void A_mod_is_read_where_it_is_authored_and_deployed_from_there() => TestHost.InEditor(static () =>
    {
        var source = ModPathHelper.AllModSrcRoot.Sub(Mod);
        Write(ModPathHelper.AllModSrcRoot, "ab_wrong/x.txt");
        Write(source, "ABS/ui/a.png", "ABS/ui/a.png.meta", "RES/b.txt", "RES/.hidden/c.txt", "RES/code.cs", "Interface/Name.txt");
        Assert.Equal([Mod], ModPathHelper.AllModNamesBuildTime);
        Assert.Equal(["ab_wrong"], ModPathHelper.InvalidModNamesInSrc);
        Assert.Equal($"Assets/ZelUser.Mod/{Mod}/ABS/ui/a.png", ModPathHelper.GetAssetKeyFromRealPath(source.Sub("ABS/ui/a.png")));
        Assert.ThrowsAny<Exception>(() => ModPathHelper.GetAssetKeyFromRealPath(source.Sub("../../../x.png")));
        Assert.Equal(Mod + "_ui_icons", ModPathHelper.GetABNameFromRealPath(source.Sub("ABS/ui/icons")));

        var agent = new ModAgent(Mod);
        Assert.Equal((true, source), (agent.RunInSrc, agent.Root));
        Assert.Equal([agent.AssetKeyRoot + "ABS/ui/a.png"], agent.SearchByFolder("ABS/ui/"));
        Assert.Equal([agent.AssetKeyRoot + "ABS/ui/a.png", agent.AssetKeyRoot + "RES/b.txt"], agent.EnumAllAssetKeysInSrc());

        ModDeployToolEx.ModDeploy(agent);
        ResourceLoaderConfig.LoadFromABAlways = true;
        Assert.Equal((false, ModPathHelper.AllModDeployRoot.Sub(Mod)), (new ModAgent(Mod).RunInSrc, new ModAgent(Mod).Root));
        Assert.Equal("Interface/Name.txt", new ModAgent(Mod).NickName);
    });

    /// <summary>Takes a project's files as they are.</summary>
    private sealed class ProjectFiles() : AssetBundleManager("工程")
    {
        protected override bool UnZipRawRESFromABS => false;
        protected override bool NotRawRES(string assetKey) => false;
        protected override string RESAssetKeyToRealPath(string assetKey) => KXAppEngine.ProjectRoot.Sub(assetKey);
        protected override IEnumerable<string> EnumAllAssetKeyFromRawResDeployFolder() => [];
    }

    private sealed class Locator : IAssetLoaderFileSYSLocator
    {
        private ProjectFiles? own;

        public IAssetBundleManager InnerLoader => own ??= new();
        public IAssetBundleManager Create(string modName, Func<string, bool> validCheck, Func<IEnumerable<string>> getAllAssets) => new ProjectFiles();

        public void DisposeInnerLoader(string reason)
        {
            own?.Dispose(reason);
            own = null;
        }
    }

    [Fact]
    public void An_editor_shows_assets_before_they_are_packed() => TestHost.InEditor(static () =>
    {
        PlatformAware.ResetMainThreadId();
        TolvarCenter.BootDefault();
        using var world = new World();
        Solo<IAssetLoaderFileSYSLocator>.Bind(new Locator());
        var (own, modded) = ("Assets/Art/hello.txt", $"Assets/ZelUser.Mod/{Mod}/ABS/hello.txt");
        Write(KXAppEngine.ProjectRoot, own, modded);
        ModFacade4App.IncludedMods = [Mod];
        Assert.Equal((own, modded), (ResourceLoader.LoadText(own), ResourceLoader.LoadText(modded)));

        ModFacade4App.IncludedMods = [];
        ResourceLoaderConfig.LoadFromABAlways = true;
        Assert.Null(ResourceLoader.LoadText(own));
        ResourceLoader.ShutDown("测试结束", keepABM: false);
    });

    [Fact]
    public void The_assets_of_a_project_are_looked_for_once_in_three_hours() => TestHost.InEditor(static () =>
    {
        var args = new Args();
        Solo<IResourceLoaderArgs>.Bind(args);
        Directory.SetCurrentDirectory(KXAppEngine.ProjectRoot);
        Write(KXAppEngine.ProjectRoot, "Assets/ZelUser.RES/a.txt", "Assets/UI/b.prefab", "Assets/UI/b.txt", "Assets/Art/c.png", "Assets/Art/_kx_new_AB.txt");
        string[] all = ["Assets/ZelUser.RES/a.txt", "Assets/UI/b.prefab", "Assets/Art/c.png"];
        Assert.Equal(all, FileSysAssetFinderEditor.GetAllDefaultAssetsCached());
        Write(KXAppEngine.ProjectRoot, "Assets/Art/d.png");
        Assert.Equal(all, FileSysAssetFinderEditor.GetAllDefaultAssetsCached());
        args.InnerPrefabSearchPathsEditorOnly = [];
        Assert.Equal(["Assets/ZelUser.RES/a.txt", "Assets/Art/c.png", "Assets/Art/d.png"], FileSysAssetFinderEditor.GetAllDefaultAssetsCached().Order(Comparer<string>.Create(static (a, b) => a.Contains("RES") ? -1 : string.CompareOrdinal(a, b))));
        FileSysAssetFinderEditor.AssetIndexInfo.InfoFilePath.WriteAllText("damaged");
        Assert.Equal(3, FileSysAssetFinderEditor.GetAllDefaultAssetsCached().Count);
    });

    [Fact]
    public void An_authors_folder_is_brought_up_to_date() => TestHost.InEditor(static () =>
    {
        var (folder, sample) = (KXAppEngine.ProjectRoot.Sub("author"), KXAppEngine.ProjectRoot.Sub("ModSamples/ModProjectPro/ModEngineProject/Assets"));
        ModFacade4App.CreateModAssetFolder(folder, "AB#lantern#1");
        Write(folder, "_StreamingAssets/old.bundle", "ModEngineProject/Assets/Corvane.DLL/old.dll");
        Assert.False(ModFacade4App.CheckABBuilt(folder));
        Assert.False(ModFacade4App.IsAdvModVersionWeGameReady(folder));
        Assert.ThrowsAny<Exception>(() => ModFacade4App.UpdateAdvModToWeGameReady(folder));
        Assert.True(folder.Sub("_StreamingAssets/old.bundle").ExistsAsFile());

        Write(sample, "Corvane.DLL/new.dll", "Corvane.Deploy/x.txt", "Editor/DrennickModEditor.cs");
        ModFacade4App.UpdateAdvModToWeGameReady(folder);
        Assert.True(ModFacade4App.IsAdvModVersionWeGameReady(folder));
        Assert.Equal(["new.dll"], folder.Sub("ModEngineProject/Assets/Corvane.DLL").GetTopFiles().Select(file => file.Name));
        Assert.True(folder.Sub("ModEngineProject/Assets/ZelUser.Mod/ab_lantern_1/ABS").ExistsAsFolder());
        Assert.False(folder.Sub("_StreamingAssets").ExistsAsFolder());
    });

    private sealed class Args : IResourceLoaderArgs
    {
        public object? PrefabPoolConfig => null;
        public IReadOnlyDictionary<string, string>? InnerAbFolderDictEditorOnly { get; set; } = new Dictionary<string, string> { ["art"] = "Assets/Art" };
        public IReadOnlyCollection<string>? InnerPrefabSearchPathsEditorOnly { get; set; } = ["Assets/UI"];
        public List<string>? IncludeMods => null;
        public bool OldAssetFolderKey => false;
        public bool NoPublicMod => false;
        public IReadOnlyDictionary<Type, string[]>? ExtraTypeExts => null;
    }
}
