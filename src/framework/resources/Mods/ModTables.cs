using KXFrameWork.ConfigTable;
using KXFrameWork.ConfigTable.Inner;
using MLib.Files;

namespace Corvane.ResourceManager;

/// <summary>The rows of config tables that mods bring.</summary>
public static class ModTables
{
    private static readonly IKXLogger logger = KXLogManager.GetLogger("Mods");

    private static ConfigTableBasic? tables;
    private static List<FileStamp> inUse = [];

    /// <summary>The files whose rows are among the game's, the last one over those before.</summary>
    public static IReadOnlyList<string> Files { get; private set; } = [];

    private sealed record FileStamp(string Mod, string File, DateTime Written);

    /// <summary>
    /// Puts the rows of the loaded mods among the game's own, what comes later over what was before, and takes out those of mods
    /// that are gone. Those of a mod that can't be read are left out.
    /// </summary>
    public static void Refresh()
    {
        if (!ConfigTable.IsInited())
            return;
        if (tables != ConfigTable.Instance)
            (tables, inUse) = (ConfigTable.Instance, []);
        List<FileStamp> files =
        [
            .. from mod in ModFacadeInner.LoadedMods
               let file = new ModAgent(mod).ABSDeployRoot.Sub(KXEngineEnv.CEValuesABNameListVer)
               where file.ExistsAsFile()
               select new FileStamp(mod, file, file.LastWriteTimeUTC()),
        ];
        if (files.SequenceEqual(inUse))
            return;
        if (inUse.Count > 0)
            ConfigTable.ForceReSync(null, update: false);
        inUse = files;
        var good = new List<FileStamp>();
        foreach (var file in files)
        {
            if (Add(file))
            {
                good.Add(file);
                continue;
            }
            logger.Error("Mod[{0}]的配置表无法加载，已跳过。", file.Mod);
            // It may have got halfway.
            ConfigTable.ForceReSync(null, update: false);
            good.ForEach(static one => Add(one));
        }
        Files = good.ConvertAll(static one => one.File);
    }

    private static bool Add(FileStamp file) =>
        file.File.SafeReadAllBytes() is { } rows && tables!.AddMod(rows, file.Mod) == LoadStatus.OK;
}
