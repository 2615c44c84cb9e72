/*
 * Lends out copies of templates and takes them back for further use. Spawn finds or makes the
 * template's pool through GetOrAdd; DespawnOrDestory finds the way back through the PoolState on
 * the copy. The pools live in PoolConfig, whose settings the preload methods apply before they
 * fill pools ahead of use. CreatePrefabInstance uses a pool only for paths with settings.
 * AllocatedCount rises in Spawn and falls when a copy is first given back, so both ways must go
 * through here to keep it right. The remaining methods destroy pools, or report and assert their
 * state.
 */
using System.Collections;
using System.Diagnostics;
using System.Text;

namespace Corvane.ResourceManager;

public static partial class ResourceLoader
{
    // Pools of templates.

    private static readonly IKXLogger poolLogger = KXLogManager.GetLogger("TemplatePool");

    /// <summary>Copies that haven't been given back.</summary>
    public static int AllocatedCount { get; set; }

    /// <summary>
    /// Counts pools, not copies: one that has no copies left still counts.
    /// </summary>
    public static int PoolCount => Pools.Count;

    /// <summary>
    /// The same dictionary that PoolConfig walks when settings are replaced, so a pool added here
    /// gets new settings, too.
    /// </summary>
    private static Dictionary<SceneObject, TemplatePool> Pools => PoolConfig.PrefabPoolDict;

    /// <summary>A copy from the template's pool. Give it back with <see cref="DespawnOrDestory(SceneObject, float)"/>.</summary>
    /// <param name="prefabPath">The template's key, if it is known.</param>
    public static SceneObject? Spawn(SceneObject? prefab, Vector3 position, Quaternion rotation, Transform? parent = null, string? prefabPath = null)
    {
        // Null counts as gone as well; the message below tells the two apart.
        if (prefab.IsGone())
        {
            assetLogger.ErrorByInterval(60, prefab is null ? "应用程序编写错误：Spawn中的Prefab为NULL.[{0}]\r\n{1}" : "应用程序编写错误：Spawn中的Prefab已经被销毁.[{0}]\r\n{1}",
                prefabPath, new StackTrace(1, false));
            return null;
        }
        var pool = GetOrAdd(prefab);
        pool.TrySetPrefabPath(prefabPath);
        var clone = pool.Spawn(position, rotation, parent);
        // Counted after the pool has done its work, so an exception there leaves the count as it
        // was.
        AllocatedCount++;
        return clone;
    }

    public static SceneObject? Spawn(SceneObject? prefab, string? prefabPath = null) => Spawn(prefab, default, Quaternion.Identity, null, prefabPath);
    public static SceneObject? Spawn(string prefabPath) => LoadPrefabCached(prefabPath) is { } prefab ? Spawn(prefab, prefabPath) : null;

    /// <summary>
    /// The await keeps the caller's context, if there is one, so the copy is made there and not
    /// wherever loading ended.
    /// </summary>
    public static async Task<SceneObject?> SpawnAsync(string prefabPath, float weight = 1) =>
        await LoadPrefabCachedAsync(prefabPath, weight) is { } prefab ? Spawn(prefab, prefabPath) : null;

    /// <summary>A copy of the component's whole template.</summary>
    public static T? SpawnComponent<T>(T? component, string? prefabPath = null) where T : Component =>
        SpawnComponent(component, default, Quaternion.Identity, null, prefabPath);

    /// <summary>
    /// The whole owner is copied, then T is looked up on the copy by type. If a template has two of
    /// T, the result needn't match the one passed in.
    /// </summary>
    public static T? SpawnComponent<T>(T? component, Vector3 position, Quaternion rotation, Transform? parent = null, string? prefabPath = null) where T : Component
    {
        if (component is not null)
            return Spawn(component.Owner, position, rotation, parent, prefabPath)?.Get<T>();
        assetLogger.ErrorByInterval(60, "应用程序编写错误：SpawnComponent 中的component为NULL\n{0}", new StackTrace(1, false));
        return null;
    }

    /// <summary>Gives a copy back to its pool. What no pool made is destroyed.</summary>
    /// <param name="delay">Seconds.</param>
    public static void DespawnOrDestory(SceneObject? clone, float delay = 0)
    {
        if (clone.IsGone())
            return;
        // Only a copy that is marked as pooled and knows its pool goes on; anything else is
        // destroyed or detached, and AllocatedCount stays, as Spawn never counted it.
        if (PoolState.Of(clone) is not { FromPool: true, ThePool: { } pool } state)
        {
            poolLogger.Trace("[{0}]中没有Pool信息，无法回收。", clone.Name);
            TemplatePool.DistroyOrDetach(clone, delay);
            return;
        }
        // Twice given back would be twice given out.
        if (pool.IsIdle(clone))
            return;
        // A copy waiting out an earlier delay was already counted off. With 3 out, a return with a
        // delay of 2 makes it 2, and a second call during the wait leaves it at 2 but still
        // reaches SafeDespawn with the new delay.
        if (!pool.IsLeaving(clone))
            AllocatedCount--;
        // The copy may outlive its pool. While the template exists, the pool now registered for it
        // takes the copy, and GetOrAdd makes one if there is none. When the template is gone as
        // well, the old pool still handles the return.
        if (pool.IsGone() && !pool.Prefab.IsGone())
        {
            poolLogger.Trace("[{0}#{1}]回收到新Pool", clone.Name, state.Seq);
            pool = GetOrAdd(pool.Prefab);
        }
        pool.SafeDespawn(clone, state, delay);
    }

    /// <inheritdoc cref="DespawnOrDestory(SceneObject, float)"/>
    public static void DespawnOrDestory(Component? clone, float delay = 0) => DespawnOrDestory(clone?.Owner, delay);

    [Obsolete("请使用DespawnOrDestory")]
    public static void DespawnWhenDisable(Component clone) => DespawnOrDestory(clone, 0.1f);

    /// <summary>
    /// Pools are keyed by the template object, not by its path, so there is one for each template
    /// however it was loaded.
    /// </summary>
    public static TemplatePool GetOrAdd(SceneObject prefab)
    {
        if (Pools.TryGetValue(prefab, out var known))
            return known;
        poolLogger.Trace("Add Pool [{0}]", prefab.Name);
        var home = new SceneObject($"{prefab.Name} Pool");
        home.Transform.SetParent(RootMB.Instance.Transform, keepWorld: false);
        var pool = home.Add<TemplatePool>();
        // Registered before SetPrefab, so that a lookup during that call finds this pool instead
        // of adding a second one.
        Pools.Add(prefab, pool);
        pool.SetPrefab(prefab);
        return pool;
    }

    /// <summary>Makes copies before anybody asks for them.</summary>
    public static void PreLoad(SceneObject? prefab, int count, string? prefabPath = null)
    {
        Mini.ThrowNullIf(prefab, "MW编程错误：Attempting to PreLoad a null prefab");
        var pool = GetOrAdd(prefab);
        // A smaller count never lowers the goal: with 5 set, asking for 3 keeps 5 and asking for 8
        // makes it 8. With pools disabled the goal is 0.
        pool.Preload = ResourceLoaderConfig.DisablePrefabPool ? 0 : Math.Max(pool.Preload, count);
        pool.TrySetPrefabPath(prefabPath);
        pool.DoPreload(async: false);
    }

    /// <summary>
    /// Does nothing when the template can't be loaded.
    /// </summary>
    public static void PreLoad(string path, int count)
    {
        if (LoadPrefabCached(path) is { } prefab)
            PreLoad(prefab, count, path);
    }

    /// <summary>Fills all pools with settings, and further ones.</summary>
    public static void PreLoad(IEnumerable<KXTemplatePoolConfig>? additionalPoolConfigs = null)
    {
        using var time = ExeTimer.GetEndIndent("Preload", poolLogger);
        // Union drops records that are equal in all their values. Two that share a path but
        // differ, say in Cap, both stay, and the additional one is applied last. Settings whose
        // template can't be loaded are skipped.
        foreach (var config in PoolConfig.PathConfigDict.Values.Union(additionalPoolConfigs ?? []))
            PoolFor(config)?.DoPreload(async: false);
    }

    /// <summary>As much in each frame as it has time for.</summary>
    /// <param name="onProgress">Gets whether all is done, and how far it is.</param>
    public static IEnumerator PreLoadAsync(Action<bool, float>? onProgress = null, IEnumerable<KXTemplatePoolConfig>? additionalPoolConfigs = null)
    {
        // Nothing runs until the enumerator is first advanced; the time for the first frame is
        // counted from here.
        KXUtilsEx.TriggerNewFrame();
        using var time = ExeTimer.GetEndIndent("PreloadAsync", poolLogger);
        // A fixed list, because the sources could change while frames pass and the progress needs
        // a count to divide by.
        var configs = PoolConfig.PathConfigDict.Values.Union(additionalPoolConfigs ?? []).ToList();
        for (var i = 0; i < configs.Count; i++)
        {
            if (PoolFor(configs[i]) is not { } pool)
                continue;
            // This loop does the filling meanwhile; the finally block lifts the ban even when the
            // enumerator is disposed halfway.
            pool.DisablePreloadInUpdate = true;
            try
            {
                do
                {
                    // In a do loop, continue jumps to the condition, so TryPreloadOne still runs:
                    // one copy a pass while there is time. The check comes before the first copy
                    // because loading the template may have used up the frame.
                    if (!KXUtilsEx.IsOverOneFrame)
                        continue;
                    // A loaded template is half of its share, the copies are the other half. For
                    // the second of 4 settings with 5 of 10 copies it's (1 + 0.5 + 0.25) / 4 =
                    // 0.4375. Max avoids dividing by a goal of 0.
                    onProgress?.Invoke(false, (i + 0.5f + 0.5f * pool.Total / Math.Max(1, pool.Preload)) / configs.Count);
                    yield return null;
                    KXUtilsEx.TriggerNewFrame();
                }
                while (pool.TryPreloadOne());
            }
            finally
            {
                pool.DisablePreloadInUpdate = false;
            }
            onProgress?.Invoke(false, (i + 1f) / configs.Count);
        }
        // The only call with true; it comes even when there were no settings or none could be
        // loaded.
        onProgress?.Invoke(true, 1);
    }

    /// <summary>Destroys all idle copies.</summary>
    public static void PoolClearAll(IKXLogger? logger = null) => (logger ?? poolLogger).Info(
        "TEMPLATEPOOL 清理了[{0}]个Pool, 销毁了[{1}]个GO", Pools.Count, Pools.Values.Sum(static pool => pool.ClearTemplatePool(keepPreload: false)));

    /// <summary>
    /// Paths are compared exactly. A pool that doesn't know its path isn't spared, and with no
    /// paths given every pool goes.
    /// </summary>
    public static void PoolDestroyExcept(IKXLogger? logger, bool debug, params string[] prefabFullPaths) =>
        DestroyThesePools(Pools.Values.Where(pool => !prefabFullPaths.Contains(pool.PrefabPath)), logger, debug);

    /// <summary>Destroys the pools without settings.</summary>
    public static void ClearAllTempPools(IKXLogger? logger = null) => DestroyThesePools(Pools.Values.Where(static pool => !pool.Preconfiged), logger, debug: true);

    /// <summary>Destroys the pools whose template is gone.</summary>
    public static void PoolClearDestoried(IKXLogger? logger = null)
    {
        // Copied to a list first, so that destroying pools can't disturb the query over them.
        var (birth, pools) = (BirthCer.New(), Pools.Values.Where(static pool => pool.Prefab.IsGone()).ToList());
        var idle = Destroy(pools, out var forgotten);
        (logger ?? poolLogger).Debug("TEMPLATEPOOL {0}个已销毁Prefab&Pool, {1}个内部GO。{2}个缓存Prefab, 耗时 {3:0.0}毫",
            pools.Count, idle, forgotten, birth.AgeMS);
    }

    public static void DestroyThesePools(IEnumerable<TemplatePool> trashPools, IKXLogger? logger, bool debug)
    {
        // Callers here pass lazy queries over Pools. The list settles which pools are meant before
        // any is destroyed, and keeps their number for the log.
        var pools = trashPools.ToList();
        var idle = Destroy(pools, out var forgotten);
        logger ??= poolLogger;
        const string line = "TEMPLATEPOOL 清理了[{0}]个，剩余[{1}]个。内部GO销毁了[{2}]个 Prefab缓存清理了[{3}]个:[{4}]";
        var forgets = TemplatePool.ForgetsTemplates ? "√" : "×";
        // Pools.Count is read after the destruction, so it is what remains.
        if (debug)
            logger.Debug(line, pools.Count, Pools.Count, idle, forgotten, forgets);
        else
            logger.Info(line, pools.Count, Pools.Count, idle, forgotten, forgets);
    }

    /// <param name="count">Goes up when the manager knew the template.</param>
    public static bool TryRemovePrefabFromCache(string? path, SceneObject? go, ref int count)
    {
        // Without a manager nothing was known, and count stays. It is passed by reference so that
        // one total can run through many pools.
        var known = current?.TryRemovePrefabFromCache(path, go) ?? false;
        count += known ? 1 : 0;
        return known;
    }

    public static string DumpCurrentPoolStatus()
    {
        var text = new StringBuilder("Pool个数 [{0}]\n".f(Pools.Count));
        foreach (var pool in Pools.Values)
            pool.Dump(text);
        return text.Append("当前尚未归还数目： [{0}]\n".f(AllocatedCount))
            .Append("AsyncTaskContext:[{0}]".f(ModFacadeInner.AsyncTaskContextPoolCounter.Info)).ToString();
    }

    // For tests of those who use pools.

    public static void AssertEmpty()
    {
        // Stricter than having no copies out: a pool that is merely idle fails this, so destroy
        // the pools first.
        AssertPoolCount(0);
        AssertAllocatedCount(0);
    }

    public static void AssertPoolCount(int c) => Mini.ThrowIfFalse(PoolCount == c, "Pool的个数 [{0}]!=[{1}]", PoolCount, c);
    public static void AssertAllocatedCount(int c) => Mini.ThrowIfFalse(AllocatedCount == c, "分配出去的个数 [{0}]!=[{1}]", AllocatedCount, c);
    public static void AssertNotInPool(SceneObject prefab) => Mini.ThrowIfTrue(Pools.ContainsKey(prefab), "TemplatePool里面不应该有Prefab[{0}]", prefab.Name);

    public static void AssertInPool(SceneObject prefab, int total, int available, int cloned)
    {
        // Must come first: the checks below rely on the pool having been found.
        Mini.ThrowIfFalse(Pools.TryGetValue(prefab, out var pool), "TemplatePool里面应该有Prefab[{0}]", prefab.Name);
        Mini.ThrowIfFalse(pool!.Total == total, "Prefab[{0}] total[{1}]!=[{2}]", prefab.Name, pool.Total, total);
        Mini.ThrowIfFalse(pool.Cached == available, "Prefab[{0}] available[{1}]!=[{2}]", prefab.Name, pool.Cached, available);
        Mini.ThrowIfFalse(pool.Cloned == cloned, "Prefab[{0}] cloned[{1}]!=[{2}]", prefab.Name, pool.Cloned, cloned);
    }

    public static void AssertInAllocated(SceneObject go, SceneObject prefab)
    {
        // An object that no pool made gives null here, which the next line reports like a
        // destroyed pool.
        var pool = PoolState.Of(go)?.ThePool;
        Mini.ThrowIfTrue(pool.IsGone(), "TemplatePool里面应该有GO[{0}]", go.Name);
        Mini.ThrowIfFalse(pool!.Prefab == prefab, "TemplatePool里面GO[{0}].prefab[{1}]!={2}", go.Name, pool.PrefabName, prefab.Name);
    }

    /// <returns>How many copies were idle.</returns>
    private static int Destroy(List<TemplatePool> pools, out int forgotten)
    {
        // A lambda can't capture an out parameter, so the total is gathered in a local and handed
        // over after Sum has visited each pool.
        var templates = 0;
        var idle = pools.Sum(pool => pool.DestroyTemplatePool(ref templates));
        forgotten = templates;
        return idle;
    }

    private static TemplatePool? PoolFor(KXTemplatePoolConfig config)
    {
        if (LoadPrefabCached(config.Path) is not { } prefab)
            return null;
        var pool = GetOrAdd(prefab);
        // Applied to a pool that already existed, too, so these settings replace those it had.
        pool.ResetPropertiesFromConfig(config);
        return pool;
    }

    // Copies of templates. Those with settings for a pool come from it.

    /// <summary>Null when there is no such template.</summary>
    public static SceneObject? CreatePrefabInstance(string path, Transform? parent = null, bool worldPositionStays = false) =>
        Copy(LoadPrefabCached(path), path, parent, worldPositionStays);

    public static SceneObject? CreatePrefabInstance(string path, Vector3 position, Quaternion rotation, Transform? parent = null) =>
        Copy(LoadPrefabCached(path), path, position, rotation, parent);

    public static T? CreatePrefabInstance<T>(string prefabPath) where T : class => CreatePrefabInstance(prefabPath)?.Get<T>();

    public static async Task<SceneObject?> CreatePrefabInstanceAsync(string path, float weight = 1, Transform? parent = null, bool worldPositionStays = false) =>
        Copy(await LoadPrefabCachedAsync(path, weight), path, parent, worldPositionStays);

    public static async Task<SceneObject?> CreatePrefabInstanceAsync(
        string path, Vector3 position, Quaternion rotation, Transform? parent = null, float weight = 1) =>
        Copy(await LoadPrefabCachedAsync(path, weight), path, position, rotation, parent);

    public static async Task<T?> CreatePrefabInstanceAsync<T>(string prefabPath) where T : class => (await CreatePrefabInstanceAsync(prefabPath))?.Get<T>();

    /// <summary>Whether there are settings for a pool of this template.</summary>
    public static bool CanBePooled(string prefabPath) => PoolConfig.PathConfigDict.ContainsKey(prefabPath);

    /// <summary>
    /// Templates without settings are plainly instantiated; such copies aren't in AllocatedCount,
    /// and DespawnOrDestory destroys them.
    /// </summary>
    private static SceneObject? Copy(SceneObject? template, string path, Transform? parent, bool worldPositionStays)
    {
        if (template is null || !CanBePooled(path))
            return template?.Instantiate(parent, worldPositionStays);
        var clone = Spawn(template, path);
        // Without a parent the copy stays where the pool's Spawn put it; the overload with a
        // position sets the parent even when it is null.
        if (parent is not null)
            clone?.Transform.SetParent(parent, worldPositionStays);
        return clone;
    }

    private static SceneObject? Copy(SceneObject? template, string path, Vector3 position, Quaternion rotation, Transform? parent)
    {
        if (template is null || !CanBePooled(path))
            return template?.Instantiate(position, rotation, parent);
        var clone = Spawn(template, path);
        if (clone is null)
            return null;
        // The parent comes first: with keepWorld false, changing it afterwards could move the copy
        // away from the position and rotation asked for.
        clone.Transform.SetParent(parent, keepWorld: false);
        (clone.Transform.Position, clone.Transform.Rotation) = (position, rotation);
        return clone;
    }
}
