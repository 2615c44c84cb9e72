namespace Corvane.ResourceManager.Impl;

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
