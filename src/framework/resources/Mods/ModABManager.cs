namespace Corvane.ResourceManager.Impl;

/// <summary>The assets of one mod: bundles with an index of their own, and plain files.</summary>
public sealed class ModABManager : AssetBundleManager, IAssetManagerHasRootFolder
{
    /// <summary>The lists of files by which mods were checked, with when these were written.</summary>
    private static readonly Dictionary<string, DateTime> checkedLists = new(StringComparer.Ordinal);

    public ModABManager(string modName) : base(modName, noLog: true)
    {
        ModName = modName;
        Agent = new(modName);
        ABMNameSimple = $"Mod[{modName}]";
        ABMName = $"Mod[{Agent.NameInDefaultConfig ?? "NA"}/{modName}]";
        GetABFilePathDelegate = Agent.GetABPathInDeploy;
        CheckFiles();
    }

    public ModAgent Agent { get; }
    public string ModName { get; }
    public string RootFolder => Agent.Root;

    protected override string ResourceIndexABName => Agent.ResourceABIndexABName;
    protected override string ResourceIndexABNameV2 => Agent.ResourceABIndexABNameV2;
    protected override string ResourceIndexAssetKey => Agent.ResourceIndexAssetKey;
    protected override string ResourceIndexAssetKeyV2 => Agent.ResourceIndexAssetKeyV2;
    protected override bool UnZipRawRESFromABS => false;

    /// <summary>The next manager of each mod checks its files again.</summary>
    public static void ForgetChecks() => checkedLists.Clear();

    protected override bool IsABExists(string abName) => Agent.IsAbExistsInDeploy(abName);

    /// <summary>The engine asks for keys of others, too. No plain file has one.</summary>
    protected override bool NotRawRES(string assetKey) => !assetKey.StartsWithG(Agent.AssetKeyRoot) || assetKey.StartsWithG(Agent.ABSKeyRoot);

    protected override string RESAssetKeyToRealPath(string assetKey) => Agent.GetNonABSAssetRealPath(assetKey);
    protected override IEnumerable<string> EnumAllAssetKeyFromRawResDeployFolder() => Agent.SearchByFolderInFileSys("RES/");

    /// <summary>A mod whose files are others than its author's is loaded all the same; the log says so.</summary>
    private void CheckFiles()
    {
        var (isFine, result) = (true, "没有校验");
        if (Agent.HasMD5)
        {
            var written = File.GetLastWriteTimeUtc(Agent.MD5File);
            if (ResourceLoaderConfig.DisableModManagerMD5Check)
                result = "禁用校验";
            else if (checkedLists.TryGetValue(Agent.Root, out var known) && known == written)
                result = "跳过校验";
            else
            {
                var answer = Agent.CheckMD5(
                    !ResourceLoaderConfig.ModManagerMD5CheckSlowMode, ignoreExtra: true, ResourceLoaderConfig.RemoveExtraWhenCheckMOD5MD5OK, out result);
                isFine = answer == true || result.Contains("校验过期", StringComparison.Ordinal);
                checkedLists[Agent.Root] = written;
            }
        }
        const string line = "{0}► 创建 {1}模式, 目录：[{2}] {3}";
        object?[] args = [ABMName, Agent.IsExternal ? "外部" : "标准", Agent.Root, result];
        if (isFine)
            BundleLogger.Info(line, args);
        else
            BundleLogger.Warn(line, args);
    }
}

/// <summary>Sends each key to its mod, and every other to what the game was shipped with.</summary>
public sealed class ABManagerWithMods : ABMRouter
{
    private readonly IAssetBundleManager inner = ModFacadeInner.SmartCreateABMInnerCached();
    private readonly Dictionary<string, IAssetBundleManager> mods = new(StringComparer.Ordinal);

    /// <param name="modNames">Each behind those that it needs.</param>
    public ABManagerWithMods(IReadOnlyList<string> modNames) : base(nameof(ABManagerWithMods))
    {
        RequiresInfo.CheckRequiresForRuntimeLoad(modNames);
        foreach (var name in modNames)
            mods.Add(name, ModFacadeInner.SmartCreateABMForModCached(name));
        if (mods.Count == 0)
            ABMAbstract.BundleLogger.Info("当前没有使用MOD");
        else
            ABMAbstract.BundleLogger.Info("当前共使用MOD[{0}]个:\r\n{1}", mods.Count, string.Join("\r\n", mods.Values.Select(static one => one.ABMName)));
    }

    public override IEnumerable<IAssetBundleManager> Children => mods.Values.Append(inner);

    /// <summary>Who serves a key; null for one of a mod that isn't loaded.</summary>
    public bool TryGetABMByPath(string pathKey, out IAssetBundleManager? manager, bool log)
    {
        var name = ModPathHelper.GetModNameFromAssetKey(pathKey);
        if (name.Length == 0)
            manager = inner;
        else if (!mods.TryGetValue(name, out manager) && log)
            ABMAbstract.BundleLogger.WarnOnce("无法加载 [{0}], 没有加载MOD [{1}]", pathKey, name);
        return manager is not null;
    }

    public override bool IsCold() => inner.IsCold();

    public override void DumpAllLoadedABs()
    {
        CheckDisposed();
        if (!ABMAbstract.BundleLogger.IsTraceEnabled)
            return;
        var loaded = from child in mods.Append(new(ModPathHelper.InnerModName, inner))
                     let bundles = child.Value as AssetBundleManager
                     where bundles is not null
                     select $"\r\n[{child.Key}] {bundles.GetAllLoadedABs()}";
        ABMAbstract.BundleLogger.Trace("ABS数目 [{0}]{1}", mods.Count + 1, string.Concat(loaded));
    }

    protected override IAssetBundleManager? Route(ref string key, AssetRequest request) =>
        TryGetABMByPath(key, out var manager, request != AssetRequest.Ask) ? manager : null;

    /// <summary>Others share what the game was shipped with.</summary>
    protected override void OnDispose(string reason)
    {
        foreach (var mod in mods.Values)
            mod.Dispose(reason);
    }
}
