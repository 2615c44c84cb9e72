using MLib.Files;

namespace Corvane.ResourceManager;

// The folders in which authors work on a mod.
public static partial class ModFacade4App
{
    public const string WGReadyTag = "ModEngineProject/Assets/wgready.txt";

    private const string ProjectFolder = "ModEngineProject", ModsFolder = "ModEngineProject/Assets/ZelUser.Mod";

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
}
