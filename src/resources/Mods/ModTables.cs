using KXFrameWork.ConfigTable;
using MLib.Files;

namespace Corvane.ResourceManager;

/// <summary>The rows of config tables that mods bring.</summary>
public static class ModTables
{
    private static readonly IKXLogger logger = KXLogManager.GetLogger("Mods");

    /// <summary>
    /// Puts them among the game's own, which are loaded already. The tables stay as they are without those of a mod that can't
    /// be read.
    /// </summary>
    /// <param name="modNames">What comes later wins.</param>
    public static void Load(IEnumerable<string> modNames)
    {
        var good = new List<(string Mod, byte[] Rows)>();
        foreach (var name in modNames)
        {
            if (new ModAgent(name).ABSDeployRoot.Sub(KXEngineEnv.CEValuesABNameListVer).SafeReadAllBytes() is not { } rows)
                continue;
            if (TryAdd(name, rows))
            {
                good.Add((name, rows));
                continue;
            }
            logger.Error("Mod[{0}]的配置表无法加载，已跳过。", name);
            // It may have got halfway.
            ConfigTable.ForceReSync(null, update: false);
            good.ForEach(static one => TryAdd(one.Mod, one.Rows));
        }
    }

    private static bool TryAdd(string mod, byte[] rows) =>
        ConfigTable.Instance.InitSyncCrypted(rows, update: true, listVer: true, mod) == LoadStatus.OK;
}
