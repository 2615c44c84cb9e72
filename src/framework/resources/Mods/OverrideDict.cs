using MLib.Files;

namespace Corvane.ResourceManager;

/// <summary>Which assets the chosen mods replace, and by what.</summary>
public sealed class OverrideDict
{
    private static readonly IKXLogger logger = KXLogManager.GetLogger("MODDict");

    private readonly Dictionary<string, string> subToBase = new(StringComparer.Ordinal);
    private readonly Dictionary<string, string> baseToSub = new(StringComparer.Ordinal);

    /// <summary>What each asset of a mod replaces.</summary>
    public IReadOnlyDictionary<string, string> SubToBaseDict => subToBase;

    /// <summary>What finally stands in the place of each replaced asset.</summary>
    public IReadOnlyDictionary<string, string> BaseToSubDict => baseToSub;

    /// <param name="modNames">Each behind those that it needs; what comes later wins.</param>
    public static OverrideDict Load4Runtime(IReadOnlyCollection<string> modNames)
    {
        RequiresInfo.CheckRequiresForRuntimeLoad(modNames);
        logger.Info("开始加载MOD重定向列表. 共{0}个: [{1}]", modNames.Count, string.Join(", ", modNames));
        var all = new OverrideDict();
        foreach (var name in modNames)
            all.LoadSingle(name);
        if (ModFacadeConfig.DumpOverrideJson)
        {
            var folder = ModPathHelper.RuntimeDebugFolder;
            var (toBase, toSub) = (new Dictionary<string, string>(all.subToBase), new Dictionary<string, string>(all.baseToSub));
            Task.Run(() =>
            {
                Dump(toBase, folder.Sub("Sub2Base.json"));
                Dump(toSub, folder.Sub("Base2Sub.json"));
            });
            logger.Info("MOD重定向表存储在 [{0}] Sub2Base.json & Base2Sub.json", folder);
        }
        logger.Info("共加载了 {0}个Sub2Base, {1}个Base2Sub.", all.subToBase.Count, all.baseToSub.Count);
        return all;
    }

    public void LoadSingle(string modName) => LoadSingle(new ModAgent(modName));

    public void LoadSingle(ModAgent agent)
    {
        foreach (var pair in agent.Overrides)
        {
            pair.CheckPlaces(agent.ModName);
            if (pair.IsFolder)
                ProcessFolderRedirect(agent, pair);
            else
                ProcessFileRedirect(agent, pair);
        }
    }

    public void ProcessFileRedirect(ModAgent agent, OverrideInfo pair)
    {
        var folder = pair.BaseFull.EndsWith('*') ? BeforeStar(pair.BaseFull) : null;
        var replaced = folder is null ? pair.BaseFull : folder + pair.Short[(pair.Short.LastIndexOf('/') + 1)..];
        if (agent.Has(pair.Short))
            AddSubToBase(agent.AssetKeyRoot + pair.Short, replaced);
        else
            // The game would miss what it has.
            logger.Error("Mod[{0}]里没有[{1}]，[{2}]保持不变。", agent.ModName, pair.Short, replaced);
    }

    public void ProcessFolderRedirect(ModAgent agent, OverrideInfo pair)
    {
        var (folder, replaced) = (BeforeStar(pair.Short), BeforeStar(pair.BaseFull));
        var root = agent.AssetKeyRoot + folder;
        foreach (var key in agent.SearchByFolder(folder))
        {
            Mini.ThrowIfFalse(key.StartsWithG(root), "MW编程错误：allAssetsKey返回结果 [{0}]不以[{1}]开头", key, root);
            AddSubToBase(key, replaced + key[root.Length..]);
        }
    }

    public void AddSubToBase(string subKey, string baseKey)
    {
        if (IsKept(baseKey))
        {
            logger.Error("MOD不能替换[{0}]，它保持不变。", baseKey);
            return;
        }
        logger.Trace("[{0}] : [{1}]", subKey, baseKey);
        subToBase[subKey] = baseKey;
        DeepOverwrite(subKey, baseKey);
    }

    /// <summary>Whether the game keeps what it has there: only it brings fonts, and a text has to have one.</summary>
    public static bool IsKept(string baseKey) =>
        baseKey.Ext().ToLowerInvariant() is ".ttf" or ".otf" || ModFacadeConfig.KeptAssets.Any(baseKey.StartsWithG);

    /// <summary>Replaces an asset. What that one itself replaces leads to the new one, too.</summary>
    public void DeepOverwrite(string finalKey, string baseKey)
    {
        // Requirements let no circle of mods through, but a key written as one of the game's makes no requirement.
        var seen = new HashSet<string>(StringComparer.Ordinal);
        for (var next = baseKey; next is not null && seen.Add(next); next = subToBase.GetValueOrDefault(next))
        {
            logger.Trace("[{0}] -> [{1}]", next, finalKey);
            baseToSub[next] = finalKey;
        }
    }

    private static string BeforeStar(string path) => path[..path.IndexOf('*', StringComparison.Ordinal)];

    private static void Dump(Dictionary<string, string> table, string file) =>
        KXJsonFacade.ToJson(table).IndentJsonG().SafeSaveToFile(file, logger);
}
