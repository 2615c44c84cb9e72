using System.Diagnostics;
using System.Diagnostics.CodeAnalysis;
using MLib.Files;

namespace Corvane.ResourceManager;

/// <summary>What the game may do with mods.</summary>
public static class ModFacade4App
{
    public const string WGReadyTag = "ModEngineProject/Assets/wgready.txt";

    private const string ProjectFolder = "ModEngineProject", ModsFolder = "ModEngineProject/Assets/ZelUser.Mod";

    private static readonly IKXLogger logger = KXLogManager.GetLogger("ModFacade");

    // Which mods the loader takes, and how it turns their plain files into assets.

    private static readonly Dictionary<Type, Func<string, string, EngineObject?>> AssetFactoryDict = [];
    private static string[]? included = [];
    private static string[]? includedWhenStopPlaying = [];

    /// <summary>The mods to load, each behind those that it needs; null for all. It counts with the loader's next restart.</summary>
    public static List<string>? IncludedMods
    {
        get => included is null ? null : [.. included];
        set
        {
            if (value?.Find(static name => !ModPathHelper.IsValidModName(name)) is { } invalid)
                throw new Exception($"上层编程错误，无效的MOD名称[{invalid}]");
            included = value?.ToArray();
        }
    }

    /// <summary>What an editor chooses again when the game ends.</summary>
    public static List<string>? IncludedModsWhenStopPlaying
    {
        get => includedWhenStopPlaying is null ? null : [.. includedWhenStopPlaying];
        set => includedWhenStopPlaying = value?.ToArray();
    }

    /// <summary>For editors: the folders that the game's bundles are built from.</summary>
    public static IReadOnlyDictionary<string, string>? InnerAbFolderDict => Solo<IResourceLoaderArgs>.One?.InnerAbFolderDictEditorOnly;

    /// <summary>For editors: the folders with the game's templates.</summary>
    public static IReadOnlyCollection<string>? InnerPrefabSearchPaths => Solo<IResourceLoaderArgs>.One?.InnerPrefabSearchPathsEditorOnly;

    /// <summary>Plain files that are asked for as a T are made by it from now on.</summary>
    /// <param name="factory">Gets the key and the file.</param>
    public static void RegisterAssetFactory<T>(Func<string, string, T?> factory) where T : EngineObject => AssetFactoryDict[typeof(T)] = factory;

    internal static bool TryGetAssetFactory(Type type, [NotNullWhen(true)] out Func<string, string, EngineObject?>? factory) =>
        AssetFactoryDict.TryGetValue(type, out factory);

    // Which mods there are, and how they fit together.

    public static List<ModAgent> AllModAgentsDeployed => ModPathHelper.AllModAgentRuntime;

    /// <summary>Only when mods were chosen one by one.</summary>
    public static List<ModAgent> AllModAgentsSelected =>
        [.. (IncludedMods ?? throw new ArgumentException("IncludedMods")).Select(static name => new ModAgent(name))];

    /// <summary>The mods that couldn't be accepted, and why.</summary>
    public static List<(ExternalModDef? Def, string Error)> ErrorExternalModDefs => ModPathHelper.ErrorExternalModDefs;

    public static void SetExternalMods(IEnumerable<ExternalModDef?>? extraMods) => ModPathHelper.SetExternalMods(extraMods);

    public static List<RequiresInfo> ReadAllRequires4View() => RequiresInfo.ReadAllRequires();
    public static List<RequiresInfo> ReadAllRequires4View(IEnumerable<string> selectedMods) => RequiresInfo.ReadAllRequires(selectedMods);

    /// <inheritdoc cref="RequiresInfo.AutoOrderMods4RuntimeLoad"/>
    public static List<string> AutoOrderMods4RuntimeLoad(IEnumerable<string> selectedMods) => RequiresInfo.AutoOrderMods4RuntimeLoad(selectedMods);

    /// <inheritdoc cref="RequiresInfo.CheckRequiresForRuntimeLoad"/>
    public static void CheckRequiresForRuntimeLoad(IEnumerable<string> selectedMods) => RequiresInfo.CheckRequiresForRuntimeLoad(selectedMods);

    public static OverrideDict Load4RuntimeDebugOnly(IReadOnlyCollection<string> modNames) => OverrideDict.Load4Runtime(modNames);

    /// <summary>After other mods were chosen, or their files changed: what is loaded stays, unless it comes from elsewhere now.</summary>
    /// <inheritdoc cref="ResourceLoaderCtrl.HalfRestartResourceLoader"/>
    public static void HalfRestartResourceLoader(string reason, Action<IReadOnlyList<(string Key, string Old, string? New)>>? OnAssetsChanged = null) =>
        ResourceLoaderCtrl.HalfRestartResourceLoader(reason, OnAssetsChanged);

    // The folders in which authors work on a mod.

    public static string GetRandomModName() => $"na#{Guid.NewGuid().ToString().MD5ShortGSmall()}#0.1";

    /// <summary>Makes the folder for the assets of a new mod, and says so in it.</summary>
    public static void CreateModAssetFolder(string folder, string? modName)
    {
        var name = modName?.ToLowerInvariant() ?? GetRandomModName();
        Mini.ThrowIfFalse(ModPathHelper.IsValidModName(name), "程序编写错误：MOD名称非法 [{0}]", name);
        folder.Sub($"{ModsFolder}/{name}/ABS/_请在此目录放入资源.txt").WriteAllText("请使用Tools/MOD打包AB");
    }

    /// <summary>The bundles are there, or the mod has none.</summary>
    public static bool CheckABBuilt(string path)
    {
        var bundles = path.Sub(ModPathHelper.DeployABSFolderName);
        return !path.Sub(ProjectFolder).ExistsAsFolder()
            || (bundles.GetTopFiles("*.bundle").Length > 0 && bundles.Sub(ModPathHelper.DeployABSFolderName).ExistsAsFile());
    }

    /// <summary>No folder of a mod has a "#" in its name, which some shops refuse.</summary>
    public static bool IsAdvModVersionWeGameReady(string folder) => folder.Sub(WGReadyTag).ExistsAsFile() && NamesWithSharp(folder).Count == 0;

    /// <summary>
    /// Brings the folder up to the newest sample project, with folders of mods whose names have no "#". After an error it can be
    /// done again, and goes on where it stopped.
    /// </summary>
    public static void UpdateAdvModToWeGameReady(string folder)
    {
        var (sample, assets) = (ModPathHelper.ProjectRoot.Sub("ModSamples/ModProjectPro/ModEngineProject/Assets"), folder.Sub("ModEngineProject/Assets"));
        logger.Info("正在复制新版本MOD代码");
        Try("无法复制新文件到目录，请关闭相关程序重试。{0}", () =>
        {
            foreach (var library in (string[])["Corvane.DLL", "Corvane.Deploy"])
            {
                sample.Sub(library).AssertFolderExists();
                EasySyncEx.Mirror(sample.Sub(library), assets.Sub(library));
            }
            const string Editor = "Editor/DrennickModEditor.cs";
            File.Copy(sample.Sub(Editor), assets.Sub(Editor).CreateDirForFile(), overwrite: true);
        }, assets);

        var built = folder.Sub(ModPathHelper.DeployABSFolderName);
        if (built.ExistsAsFolder())
        {
            logger.Info("正在删除旧版本MOD构建目录 [{0}]", built);
            Try("[{0}] 目录删除异常，请手工删除。{1}", built.DelFolder, built);
        }

        var mods = folder.Sub(ModsFolder);
        foreach (var name in NamesWithSharp(folder))
        {
            var newName = name.Replace('#', '_');
            Mini.ThrowIfTrue(mods.Sub(newName).Exists(), "目录[{0}]下的[{1}]和[{2}]同时存在，无法自动升级。请谨慎手工升级，防止资源丢失.", mods, name, newName);
            var deployed = ModPathHelper.FolderOf(ModPathHelper.AllModDeployRoot, name);
            logger.Info("正在删除旧版本MOD发布目录 [{0}]", deployed);
            Try("[{0}] 目录删除异常，请手工删除。{1}", deployed.DelFolder, deployed);
            logger.Info("正在重命名MOD目录名称 [{0}]>[{1}]", name, newName);
            Try("{0}下的目录 [{1}]重命名为[{2}]异常。请关闭相关程序重试，或者手工升级。{3}",
                () => Directory.Move(mods.Sub(name), mods.Sub(newName)), mods, name, newName);
        }
        folder.Sub(WGReadyTag).CreateEmpty();
        logger.Info("MOD升级成功");
    }

    private static List<string> NamesWithSharp(string folder) =>
        [.. ModPathHelper.GetAllModNamesFromDir(folder.Sub(ModsFolder)).Where(static name => name.Contains('#'))];

    /// <param name="error">What went wrong fills its last place.</param>
    private static void Try(string error, Action work, params string[] args)
    {
        try
        {
            work();
        }
        catch (Exception e)
        {
            throw new Exception(error.f([.. args, e.Message]), e);
        }
    }

    // Workbooks of mods become tables that the game reads.

    private static IConfigTableService Tables => Solo<IConfigTableService>.One ?? throw new NotSupportedException("IConfigTableService");

    /// <summary>Makes the tables of all mods authored in this project.</summary>
    public static void GenDataInEditor(string regV2Folder, bool force)
    {
        foreach (var name in ModPathHelper.AllModNamesBuildTime)
        {
            var agent = new ModAgent(name, forBuild: true);
            var clock = Stopwatch.StartNew();
            logger.Info("►►►►►►►►►►►► 开始生成MOD配置表 [{0}]", agent.ModName);
            Tables.GenDataInEditor(regV2Folder, agent.SrcRoot!, agent.TempRoot!.CreateDir(), agent.ABSDeployRoot, "", force);
            logger.Info("◄◄◄◄◄◄◄◄◄◄◄◄ MOD配置表完成 [{0}], 耗时 {1}", agent.ModName, clock.Elapsed.FormatTimeSpanShort());
        }
    }

    /// <param name="dstRoot">The deployed mod that gets the tables.</param>
    public static void GenDataRuntime(string modName, string srcFolder, string dstRoot, bool force) =>
        Tables.GenDataByExtToolsV2(ModFacade4AppConfig.RegV2Path, srcFolder, ModPathHelper.GetBuildTempFolder(modName),
            dstRoot.Sub(ModPathHelper.DeployABSFolderName), "", ModFacade4AppConfig.Excel2XMLToolPath, force);

    /// <summary>The tables go where the workbooks are.</summary>
    public static void GenDataRuntimeInUserSrcFolder(string modName, string srcFolder, bool force)
    {
        Mini.ThrowIfFalse(ModPathHelper.IsValidModName(modName), "放置到标准MOD输出目录的MOD名称必须是标准的[{0}]", modName);
        GenDataRuntime(modName, srcFolder, srcFolder, force);
    }

    /// <summary>As <see cref="GenDataRuntimeInUserSrcFolder"/>, while frames go on; a routine may yield it.</summary>
    public static KXVoidYieldInstruction GenDataRuntimeToDefaultLocationAsync(string modName, string srcFolder, bool force) =>
        KXVoidYieldInstruction.WrapInThreadPool("GenData", () => GenDataRuntimeInUserSrcFolder(modName, srcFolder, force));
}

/// <summary>What mods need to turn workbooks into tables, seen from the folder where the program was started.</summary>
public static class ModFacade4AppConfig
{
    public static string Excel2XMLToolPath { get; set; } = "Tools/KXXLS2XMLV2/QZXLS2XMLGV2.exe";

    /// <summary>What the tables look like.</summary>
    public static string RegV2Path { get; set; } = "data/regV2";
}

public static class ModFacadeConfig
{
    /// <summary>The loader writes down which assets mods replace, for those who look for a mistake.</summary>
    public static bool DumpOverrideJson { get; set; } = true;

    /// <summary>The beginnings of keys that no mod replaces or adds to: the code that updates bring.</summary>
    public static IReadOnlyList<string> KeptAssets { get; set; } = ["Assets/BuildSource/Patches/"];

    /// <summary>The beginnings of keys of what a battle is fought and shown with.</summary>
    public static IReadOnlyList<string> BattleAssets { get; set; } =
    [
        "Assets/BuildSource/Battle",
        "Assets/BuildSource/Prefabs/UI/RankPickPanel.prefab",
        "Assets/BuildSource/RoleModels/",
        "Assets/BuildSource/Skills/",
        "Assets/BuildSource/WeaponModels/",
        "Assets/Scenes/ABScenes/BattleScene",
        "Assets/Scenes/BattleScenes/",
    ];
}
