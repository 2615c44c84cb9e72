/*
 * Opens, remembers and closes the manager's bundles. A key leads through PlaceOf to a place, whose
 * AllABNames lists the bundles to open in order, with its own bundle last; Open or the async path
 * walks that list name by name. Both record results in the shared dictionary bundles, guarded by
 * the lock opening, while place.Bundle is a shortcut past it. UnloadAllExcept and Dispose take
 * entries out again through Close, which also tells the index to forget its bundles.
 */
using MLib.Files;

namespace Corvane.ResourceManager.Impl;

// Which bundles are open.
public partial class AssetBundleManager
{
    /// <summary>The bundle of a key, after all that it needs.</summary>
    public Bundle? LoadABCachedByPath(string pathKey) => PlaceOf(pathKey) is { } place ? Open(place) : null;

    /// <summary>
    /// The lock is held while the bundle loads, so a second synchronous caller for the same name
    /// waits and then finds the entry. A null result is recorded too: later calls get that null
    /// from TryFindOpened without another attempt, until Close removes the entry.
    /// </summary>
    public Bundle? LoadABCachedByName(string abName)
    {
        lock (opening)
        {
            if (TryFindOpened(abName, out var bundle))
                return bundle;
            bundle = ABIndexLoader.LoadAB(abName, pathOf(abName));
            bundles[abName] = new(bundle);
            return bundle;
        }
    }

    /// <summary>Opens nothing: true when the bundle of a key is there, with all that it needs.</summary>
    public bool TryLoadABFromCache(string pathKey, out Bundle? ab)
    {
        ab = null;
        if (PlaceOf(pathKey) is not { } place)
            return false;
        ab = place.Bundle;
        if (ab is { IsOpen: true })
            return true;
        lock (opening)
        {
            // Every name must have an entry whose bundle isn't closed. With AllABNames [a, b, c],
            // ab passes through a and b and ends as c, the bundle of the key; a false return may
            // leave an earlier one in ab, so it counts only on true.
            foreach (var name in place.Pair.AllABNames)
            {
                if (!bundles.TryGetValue(name, out var hot) || hot.AB is { IsOpen: false })
                    return false;
                ab = hot.AB;
            }
        }
        place.Bundle = ab;
        return true;
    }

    /// <summary>For developers: what it has opened so far.</summary>
    public Dictionary<string, ABHot> CloneCachedABDevOnly()
    {
        CheckDisposed();
        lock (opening)
            return new(bundles, StringComparer.Ordinal);
    }

    /// <summary>Opens what is missing beside the frames.</summary>
    public async Task<Bundle?> LoadABCachedByPathAsync(string pathKey)
    {
        if (TryLoadABFromCache(pathKey, out var known))
            return known;
        if (Index.Find(pathKey) is not { } place)
            return null;
        foreach (var name in place.Pair.AllABNames)
        {
            await LoadABCachedByNameAsync(name);
            if (Disposed)
                return null;
        }
        // The entries are normally there by now; what was closed during the awaits is reopened
        // synchronously, and the place gets its bundle.
        return Open(place);
    }

    public async Task<Bundle?> LoadABCachedByNameAsync(string abName)
    {
        lock (opening)
        {
            if (TryFindOpened(abName, out var known))
                return known;
        }
        var bundle = await ABIndexLoader.LoadABAsync(abName, pathOf(abName));
        // Dispose may have emptied the dictionary during the await. A bundle added now would be
        // unloaded by nobody, so it is closed here and the caller gets null.
        if (Disposed)
        {
            if (bundle is not null)
                BundleLogger.Warn("AB[{0}] 异步加载完成，然而ABM销毁，故此卸载.", abName);
            bundle?.Unload();
            return null;
        }
        lock (opening)
            bundles[abName] = new(bundle);
        return bundle;
    }

    public (string Key, Bundle? Bundle) WarmupAB(string pathKey) => (pathKey, LoadABCachedByPath(pathKey));
    public async Task<(string Key, Bundle? Bundle)> WarmupABAsync(string pathKey) => (pathKey, await LoadABCachedByPathAsync(pathKey));

    public void UnloadAllExcept(string[] paths)
    {
        CheckDisposed();
        var kept = paths.ToHashSet(StringComparer.Ordinal);
        var templates = ForgetTemplates(kept);
        // An unknown key yields a null pair and adds no names, so it doesn't stop the unloading.
        var needed = kept.Select(GetResourceABPair).SelectMany(static pair => pair?.AllABNames ?? []).ToHashSet(StringComparer.Ordinal);
        // What is on its way will want them in a moment.
        needed.UnionWith(loading.SelectMany(key => Index.Find(key)?.Pair.AllABNames ?? []));
        List<string> closed;
        lock (opening)
        {
            // Copied into a list first, because Close removes entries from the dictionary that is
            // being filtered.
            closed = [.. bundles.Keys.Where(name => !needed.Contains(name))];
            Close(closed);
        }
        var logger = KXMemFreeUtils.UnloadLogger;
        logger.Debug("卸载了 [{0}] 个Prefab. 卸载了 [{1}] 个AB包. 保留了 [{2}] 个AB包.", templates.Count, closed.Count, bundles.Count);
        logger.Trace("卸载了 [{0}] 个Prefab: \n[{1}]", templates.Count, string.Join("\n", templates));
        logger.Trace("卸载了 [{0}] 个AB包: \n[{1}]", closed.Count, string.Join(", ", closed));
    }

    public string GetAllLoadedABs()
    {
        CheckDisposed();
        lock (opening)
            return "已经加载的AB包 [{0}]个：[{1}]".f(bundles.Count, string.Join(", ", bundles.Keys));
    }

    public void DumpAllLoadedABs() => BundleLogger.Trace(GetAllLoadedABs());

    public void Dispose(string reason)
    {
        if (Disposed)
            return;
        // Set before anything is closed, so that async loads that resume later see it and give up
        // their bundle.
        Disposed = true;
        BundleLogger.Info("{0} ◄ 销毁. 原因 [{1}]", ABMName, reason);
        if (!ResourceLoaderStatus.ShuttingDown)
            DumpKilled();
        ForgetTemplates(new HashSet<string>());
        lock (opening)
            Close([.. bundles.Keys]);
        plainFiles.Unload();
        CreatedAssets.DestroyAll();
        if (ReferenceEquals(inner, this))
            inner = null;
    }

    private Bundle? Open(ResourceIndex.Place place)
    {
        if (place.Bundle is { IsOpen: true } open)
            return open;
        Bundle? own = null;
        foreach (var name in place.Pair.AllABNames)
            own = LoadABCachedByName(name);
        return place.Bundle = own;
    }

    /// <summary>Somebody else may have closed it.</summary>
    private bool TryFindOpened(string abName, out Bundle? bundle)
    {
        bundle = null;
        if (!bundles.TryGetValue(abName, out var hot) || hot.AB is { IsOpen: false })
            return false;
        BundleLogger.Trace("AB[{0}] Cached.", abName);
        hot.RefCount++;
        bundle = hot.AB;
        return true;
    }

    private Bundle PlainFiles()
    {
        assets.Add(plainFiles);
        return plainFiles;
    }

    private void Close(List<string> names)
    {
        foreach (var name in names)
        {
            bundles.Remove(name, out var hot);
            // An entry can hold a null bundle from a failed load, hence the second null check;
            // index is null when nothing has read it yet.
            hot?.AB?.Unload();
        }
        index?.ForgetBundles();
    }

    /// <summary>Somebody may still hold these.</summary>
    private void DumpKilled()
    {
        var killed = CreatedAssets.Keys.Concat(LoadedAssets.Keys).ToList();
        var file = Path.Combine(KXAppEngine.DebugPath, $"KilledAssets_{(ABMNameSimple ?? ABMName).Replace('/', '_')}.txt");
        if (killed.Count > 0 && string.Join("\r\n", killed).SafeSaveToFile(file, BundleLogger))
            BundleLogger.Info("{0} 在销毁时尚有 {1} 个活动资源。存入 [{2}]", ABMName, killed.Count, file);
    }
}
