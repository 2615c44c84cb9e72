using System.Collections.Concurrent;

namespace Corvane.ResourceManager.Impl;

/// <summary>Gives out other assets in the place of some, and some not at all.</summary>
public sealed class FowardableABManager : ABMRouter
{
    private static readonly IKXLogger logger = KXLogManager.GetLogger("MODFacade");

    private readonly IAssetBundleManager manager;
    private readonly IReadOnlyDictionary<string, string> forwarded;
    private readonly IReadOnlySet<string> removed;
    private readonly SortedKeys forwardedKeys;
    private readonly ConcurrentDictionary<string, bool> loaded = new(StringComparer.Ordinal);
    private int forwardCount, originalCount;

    /// <param name="abm">Has all of these assets.</param>
    /// <param name="forwardDict">Where each replaced asset finally leads.</param>
    /// <param name="removedAssets">Those that are switched off.</param>
    public FowardableABManager(IAssetBundleManager abm, IReadOnlyDictionary<string, string> forwardDict, IReadOnlySet<string>? removedAssets = null)
        : base(nameof(FowardableABManager))
    {
        (manager, forwarded, removed) = (abm, forwardDict, removedAssets ?? new HashSet<string>());
        forwardedKeys = new(forwardDict.Keys);
    }

    /// <summary>The keys of all that is replaced.</summary>
    public IEnumerable<string> Forwarded => forwarded.Keys;

    public override IEnumerable<IAssetBundleManager> Children => [manager];

    /// <param name="path">What is asked for.</param>
    /// <param name="load">It is going to be loaded, not only looked up.</param>
    public string ForwaredOrNot(string path, bool load)
    {
        var isForwarded = forwarded.TryGetValue(path, out var target);
        target ??= path;
        if (!load)
            return target;
        Interlocked.Increment(ref isForwarded ? ref forwardCount : ref originalCount);
        if (!loaded.ContainsKey(path) && manager.ContainsPathKey(target))
            loaded.TryAdd(path, true);
        return target;
    }

    /// <summary>Null when the asset doesn't exist.</summary>
    public string? ForwaredOrNotEx(string path) =>
        ForwaredOrNot(path, load: false) is var target && manager.ContainsPathKey(target) ? target : null;

    /// <summary>The assets that were loaded through an older manager and come from somewhere else now.</summary>
    public List<(string Key, string Old, string? New)> GetModified(FowardableABManager oldabm) => [..
        from key in oldabm.loaded.Keys
        let change = (Key: key, Old: oldabm.ForwaredOrNot(key, load: false), New: ForwaredOrNotEx(key))
        where change.Old != change.New
        select change];

    protected override IAssetBundleManager? Route(ref string key, AssetRequest request)
    {
        // A whole bundle may hold what is switched off.
        if (request != AssetRequest.LoadBundle && removed.Contains(key))
        {
            if (request == AssetRequest.Load)
                logger.ErrorOnce("{0} 已经被禁用", key);
            return null;
        }
        key = ForwaredOrNot(key, request != AssetRequest.Ask);
        return manager;
    }

    public override Bundle? BundleOf(string pathKey) => manager.BundleOf(pathKey);

    public override IEnumerable<string> GetAllAssets(Func<string, bool> condition) =>
        base.GetAllAssets(condition).Union(forwarded.Keys.Where(condition)).Where(key => !removed.Contains(key));

    public override void GetAllAssets(string folder, List<string> found)
    {
        var before = found.Count;
        base.GetAllAssets(folder, found);
        if (removed.Count > 0)
        {
            for (var at = found.Count; --at >= before;)
            {
                if (removed.Contains(found[at]))
                    found.RemoveAt(at);
            }
        }
        foreach (var key in forwardedKeys.In(folder))
        {
            // What is replaced is there already.
            if (!removed.Contains(key) && !manager.ContainsPathKey(key))
                found.Add(key);
        }
    }

    public override void UnloadAllExcept(string[] paths)
    {
        CheckDisposed();
        base.UnloadAllExcept([.. paths.Union(paths.Select(path => ForwaredOrNot(path, load: false)))]);
    }

    protected override void OnDispose(string reason)
    {
        ABMAbstract.BundleLogger.Info("重定向ABM销毁 [{0}]： 总共重定向了 [{1}]次，原始 [{2}]次。", reason, forwardCount, originalCount);
        base.OnDispose(reason);
    }
}
