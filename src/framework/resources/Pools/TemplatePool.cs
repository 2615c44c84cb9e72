/*
 * Keeps the copies of one template, so that a spawn can take an idle one instead of cloning.
 * SetPrefab has to come before Spawn or DoPreload, which throw without a template. Spawn pops or
 * clones a copy, places it and notifies it; SafeDespawn shelves it below the pool, or destroys it
 * when the pool is over its capacity. OnUpdate clones up to Preload and counts down delayed
 * returns before passing them to SafeDespawn. PoolState, held by a component on the copy, tells
 * which pool owns it.
 */
using System.Text;

namespace Corvane.ResourceManager;

/// <summary>The copies of one template: those at work, and those that wait below it to be used again.</summary>
public sealed class TemplatePool : Component
{
    private static readonly IKXLogger logger = KXLogManager.GetLogger("TemplatePool"), assetLogger = KXLogManager.GetLogger("Asset");
    /// <summary>
    /// Shared by all pools, so that a number names one copy among all of them.
    /// </summary>
    private static int seq;

    /// <summary>
    /// May hold copies that were destroyed while they waited; Reuse sorts them out, and until then
    /// Cached counts them.
    /// </summary>
    private readonly Stack<SceneObject> idle = new();

    /// <summary>Copies that come back in so many seconds.</summary>
    private readonly Dictionary<SceneObject, float> leaving = [];
    private bool warnedOfPath, warnedOfHolder;

    public SceneObject? Prefab { get; private set; }
    public string PrefabName { get; private set; } = "";

    /// <summary>The template's key, once somebody said it.</summary>
    public string? PrefabPath { get; private set; }
    /// <summary>
    /// Measured against Total, not against the idle ones: with Preload 5, three copies at work and
    /// two idle are enough.
    /// </summary>
    public int Preload { get; internal set; }

    /// <summary>Whoever makes the first copies step by step doesn't want them all in the next frame.</summary>
    internal bool DisablePreloadInUpdate { get; set; }

    /// <summary>0 for any number.</summary>
    public int Capacity { get; private set; }
    public NotificationTypeTP Notification { get; private set; }

    /// <summary>
    /// Counts handouts, not copies: one copy used three times adds three.
    /// </summary>
    public int Spawned { get; private set; }
    public int Despawned { get; private set; }
    public int Cloned { get; private set; }

    /// <summary>Copies of another pool that came here.</summary>
    public int OtherReturned { get; private set; }
    public int Destoried { get; private set; }
    public int MaxAllocated { get; private set; }

    /// <summary>The copies that belong to it.</summary>
    public int Total => OtherReturned + Cloned - Destoried;
    public int Cached => idle.Count;
    /// <summary>
    /// Whatever isn't idle, so copies waiting in leaving still count as allocated.
    /// </summary>
    public int Allocated => Total - Cached;
    public bool PreloadCompleted => Total >= Preload;

    internal bool Preconfiged => PoolConfig.NameConfigDict.ContainsKey(PrefabName.ToLowerInvariant());

    /// <summary>With a pool, its template leaves the manager, too.</summary>
    internal static bool ForgetsTemplates => PlatformAware.IsEditor || ResourceLoaderConfig.RemovePrefabFromCacheWhenClearTempPoolRuntime;

    /// <summary>
    /// Judged by the copy's state and parent, without a search through the stack.
    /// </summary>
    internal bool IsIdle(SceneObject clone) => !clone.Active && !this.IsGone() && clone.Transform.Parent == Transform;

    /// <summary>Whether the copy was given back, for a little later.</summary>
    internal bool IsLeaving(SceneObject clone) => leaving.ContainsKey(clone);

    internal void SetPrefab(SceneObject prefab)
    {
        (Prefab, PrefabName) = (prefab, prefab.Name);
        // The name must be set by now, since the lookup falls back on it.
        ResetPropertiesFromConfig();
    }

    public void ResetPropertiesFromConfig()
    {
        // The path wins over the name, which is looked up in lower case. With no entry for either,
        // the settings stay as they are.
        if (PrefabPath is not null && PoolConfig.PathConfigDict.TryGetValue(PrefabPath, out var config)
            || PoolConfig.NameConfigDict.TryGetValue(PrefabName.ToLowerInvariant(), out config))
            ResetPropertiesFromConfig(config);
    }

    /// <summary>
    /// A config found by name also gives the pool its path. This throws if the pool already has a
    /// different one.
    /// </summary>
    public void ResetPropertiesFromConfig(KXTemplatePoolConfig config)
    {
        (Capacity, Preload) = ResourceLoaderConfig.DisablePrefabPool ? (1, 0) : (config.Cap, config.Preload);
        Notification = config.NotifyType;
        TrySetPrefabPath(config.Path);
        // Only idle copies can go. With Capacity 3, Total 5 and one idle, Total falls to 4 here,
        // and the next own copy to come back is destroyed by SafeDespawn.
        while (Capacity > 0 && idle.Count > 0 && Total > Capacity)
            Drop(idle.Pop());
    }

    /// <summary>A template has one key, and is called like its file.</summary>
    public void TrySetPrefabPath(string? value)
    {
        if (value is null || value == PrefabPath)
            return;
        Mini.ThrowIfFalse(PrefabPath is null, "应用编程错误：Prefab设置两个不同的路径 [{0}] [{1}]", PrefabPath, value);
        // Case doesn't matter: a file Bar.prefab fits a template named bar. Without a template
        // there is no name to compare yet.
        Mini.ThrowIfFalse(Prefab is null || Path.GetFileNameWithoutExtension(value).Equals(PrefabName, StringComparison.OrdinalIgnoreCase),
            "Prefab[{0}]的文件名和名字[{1}]不同，请修改。", value, PrefabName);
        PrefabPath = value;
    }

    /// <summary>
    /// Position and rotation are relative to the parent, if there is one. Capacity doesn't limit
    /// spawning; it is looked at when copies return.
    /// </summary>
    public SceneObject Spawn(Vector3 position, Quaternion rotation, Transform? parent)
    {
        CheckPrefab();
        if (PrefabPath is null && ResourceLoaderConfig.WarnPrefabSpawnNoPath)
            assetLogger.WarnOnce(ref warnedOfPath, "P[{0}]没有路径", PrefabName);
        var clone = Reuse();
        if (clone is null)
        {
            clone = DoClone(position, rotation, parent);
        }
        else
        {
            logger.Trace("Pool[{0}] 提供一个。", PrefabName);
            Place(clone, position, rotation, parent);
        }
        Spawned++;
        // The copy has left the stack or been added to Cloned by now, so Allocated includes it.
        MaxAllocated = Math.Max(MaxAllocated, Allocated);
        // Comes last, so that OnSpawn finds the copy active and in its place.
        SafeSendNotificationIfConfiged(clone, nameof(ISpawnDespawnReceivable.OnSpawn), static one => one.OnSpawn());
        return clone;
    }

    /// <summary>Takes a copy back, or destroys it when there are enough.</summary>
    public void SafeDespawn(SceneObject clone, PoolState state, float delay)
    {
        Despawned++;
        if (clone.IsGone())
        {
            logger.Trace("Pool[{0}] 丢掉已经销毁的对象。", PrefabName);
            Destoried++;
            return;
        }
        if (delay > 0)
        {
            // The first delay stands: a second delayed return of the same copy doesn't change the
            // time left.
            if (leaving.TryAdd(clone, delay))
                logger.Trace("Pool[{0}] Delay Despawn 1。", PrefabName);
            return;
        }
        // Ends a running countdown when the copy is given back at once; otherwise OnUpdate would
        // return it again later, perhaps while in use.
        leaving.Remove(clone);
        // Sent before the copy is switched off, so receivers still find it active.
        SafeSendNotificationIfConfiged(clone, nameof(ISpawnDespawnReceivable.OnDespawn), static one => one.OnDespawn());
        clone.Active = false;
        // Must be read before ThePool is overwritten below.
        var isOwn = state.ThePool == this;
        // Total still includes an own copy on its way back: with Capacity 3 and Total 3 it is
        // kept, with Total 4 it is destroyed.
        if (!ResourceLoaderConfig.DisablePrefabPool && !this.IsGone() && (Capacity < 1 || Total <= Capacity))
        {
            logger.Trace("Pool[{0}] 回收一个。", PrefabName);
            Shelve(clone);
            if (!isOwn)
                OtherReturned++;
            state.ThePool = this;
            return;
        }
        logger.Trace("Pool[{0}] 销毁多余的对象。", PrefabName);
        DistroyOrDetach(clone, 0);
        // A copy of another pool was never part of this Total, so destroying it changes no count
        // here.
        if (isOwn)
            Destoried++;
    }

    /// <summary>Makes copies until there are as many as wanted, or the frame has no time left.</summary>
    public void DoPreload(bool async)
    {
        CheckPrefab();
        var before = Cloned;
        // Each round raises Cloned and with it Total, which ends the loop. When async, it also
        // stops once the frame's time is used up, and OnUpdate can go on in the next one.
        while (!ResourceLoaderConfig.DisablePrefabPool && !PreloadCompleted && !(async && KXUtilsEx.IsOverOneFrame))
            DoPreloadOne();
        if (Cloned > before)
            logger.Trace("Pool[{0}] 总创建[{1}]个，可用[{2}]个。", PrefabName, Total, Cached);
    }

    /// <summary>True while copies are missing.</summary>
    public bool TryPreloadOne()
    {
        // One copy a call, with the answer worked out afterwards, so a caller can repeat until it
        // gets false.
        if (!PreloadCompleted && !ResourceLoaderConfig.DisablePrefabPool)
            DoPreloadOne();
        return !PreloadCompleted && !ResourceLoaderConfig.DisablePrefabPool;
    }

    /// <returns>How many copies were idle.</returns>
    public int ClearTemplatePool(bool keepPreload)
    {
        var before = idle.Count;
        // With 8 idle, Preload 3 and keepPreload set, five are dropped and 8 is returned.
        while (idle.Count > (keepPreload ? Preload : 0))
            Drop(idle.Pop());
        return before;
    }

    /// <param name="clearedCacheCount">Counts the templates that their manager forgot.</param>
    /// <inheritdoc cref="ClearTemplatePool"/>
    public int DestroyTemplatePool(ref int clearedCacheCount)
    {
        if (ForgetsTemplates
            && !ResourceLoader.TryRemovePrefabFromCache(PrefabPath, Prefab, ref clearedCacheCount)
            && (PrefabPath is not null || ResourceLoaderConfig.WarnPrefabRemoveCacheNotFound))
            assetLogger.WarnOnce("P[{0}]从缓存移除失败 [{1}]", PrefabName, PrefabPath);
        var before = ClearTemplatePool(keepPreload: false);
        // The pool won't count down any more, so each copy takes its remaining seconds along into
        // its own delayed destruction.
        foreach (var (clone, left) in leaving)
        {
            if (!clone.IsGone())
                DistroyOrDetach(clone, left);
        }
        if (Prefab is not null)
            PoolConfig.PrefabPoolDict.Remove(Prefab);
        Owner.Destroy();
        return before;
    }

    /// <summary>An option has it only let go, for those who look for somebody that still uses the object.</summary>
    public static void DistroyOrDetach(SceneObject go, float delay)
    {
        // Detached first, so that it no longer hangs below the pool while a delay runs.
        go.Transform.SetParent(null, keepWorld: false);
        if (!ResourceLoaderConfig.SkipDestroyInPool)
            Destroy(go, delay).CatchAndLog("未捕获异常", logger);
        else
            logger.WarnOnce("当前TemplatePool不会销毁GO");
    }

    /// <summary>
    /// The placeholders are not in the order of the arguments: the first count printed is {7},
    /// Cloned.
    /// </summary>
    public void Dump(StringBuilder sb) => sb.Append("[{0}]: 创建[{7}] 休眠[{1}] 活动[{2}] 最大活动[{3}] 借用[{4}] 归还[{5}] 销毁[{6}]\r\n".f(
        PrefabName, Cached, Allocated, MaxAllocated, Spawned, Despawned, Destoried, Cloned));

    protected override void OnUpdate()
    {
        if (Prefab.IsGone())
            return;
        if (!DisablePreloadInUpdate)
            DoPreload(async: true);
        if (leaving.Count == 0)
            return;
        // Goes through a snapshot, because the loop changes the dictionary and OnDespawn receivers
        // may add to it.
        foreach (var (clone, left) in leaving.ToList())
        {
            leaving[clone] = left - World.Time.Delta;
            // With 0.05 seconds left and frames of 0.02, the copy goes back in the third update.
            if (leaving[clone] > 0)
                continue;
            // Needed here, too: for a destroyed copy SafeDespawn returns before it reaches its own
            // Remove.
            leaving.Remove(clone);
            SafeDespawn(clone, clone.IsGone() ? new() : PoolState.Of(clone) ?? new(), 0);
        }
    }

    private static async Task Destroy(SceneObject go, float delay)
    {
        // Without a delay nothing is awaited, so the object is destroyed before the call returns.
        if (delay > 0)
            await Frame.Wait(delay);
        go.Destroy();
    }

    private void Place(SceneObject clone, Vector3 position, Quaternion rotation, Transform? parent)
    {
        var place = clone.Transform;
        // Parent first, as the local values below refer to it. The scale is taken from the
        // template again, so that a former user's change doesn't last.
        place.SetParent(parent, keepWorld: false);
        (place.LocalPosition, place.LocalRotation, place.LocalScale) = (position, rotation, Prefab!.Transform.LocalScale);
        clone.Active = true;
    }

    private void SafeSendNotificationIfConfiged(SceneObject clone, string messageName, Action<ISpawnDespawnReceivable> send)
    {
        if (Notification != NotificationTypeTP.SendMessage || clone.IsGone())
            return;
        logger.Trace("GO[{0}#{1}] {2}", clone.Name, PoolState.Of(clone)?.Seq, messageName);
        // The list is a snapshot, so a receiver may add or remove components while being called.
        foreach (var receiver in clone.Components.OfType<ISpawnDespawnReceivable>().ToList())
            send(receiver);
    }

    private void CheckPrefab() => Mini.ThrowNullIf(Prefab, "Merrow编程错误：Prefab没有初始化就开始Spawn。");

    /// <summary>An idle copy that nobody destroyed meanwhile.</summary>
    private SceneObject? Reuse()
    {
        while (idle.TryPop(out var clone))
        {
            if (!clone.IsGone())
                return clone;
            logger.Trace("Pool[{0}] 缓存中的对象已经销毁，丢弃。", PrefabName);
            // Keeps Total right for a copy that was destroyed outside the pool.
            Destoried++;
        }
        return null;
    }

    private SceneObject DoClone(Vector3 position, Quaternion rotation, Transform? parent)
    {
        logger.Trace("Pool[{0}] 生成一个。", PrefabName);
        // It may begin as soon as it is there, so it must be in its place by then.
        var clone = Prefab!.Instantiate(
            parent?.ToWorld(position) ?? position, parent is null ? rotation : parent.Rotation * rotation, parent);
        clone.Name = PrefabName;
        var holder = PoolState.HolderOf(clone);
        if (holder is null)
        {
            if (Preconfiged)
                assetLogger.WarnOnce(ref warnedOfHolder, "Prefab[{0}/{1}]建议在Inspector中添加组件CScript:KXFrameWork.Common.PoolHolder", PrefabName, PrefabPath);
            holder = (IPoolHolder)clone.Add(PoolState.HolderType);
        }
        holder.State = new PoolState { ThePool = this, Seq = seq++, FromPool = true };
        Cloned++;
        // Instantiate got world values, this sets local ones: below an unrotated, unscaled parent
        // at x 10, position x 1 means 11 there and 1 here.
        Place(clone, position, rotation, parent);
        return clone;
    }

    private void DoPreloadOne()
    {
        // Place switches the copy on, so it is briefly active before it is shelved. No OnSpawn is
        // sent and Spawned stays the same.
        var clone = DoClone(default, Quaternion.Identity, null);
        clone.Active = false;
        Shelve(clone);
    }

    /// <summary>
    /// The caller switches the copy off first; IsIdle relies on that and on the parent set here.
    /// </summary>
    private void Shelve(SceneObject clone)
    {
        clone.Transform.SetParent(Transform, keepWorld: false);
        idle.Push(clone);
    }

    private void Drop(SceneObject clone)
    {
        Destoried++;
        DistroyOrDetach(clone, 0);
    }
}

/// <summary>What a copy knows of the pool that it belongs to.</summary>
public sealed class PoolState
{
    /// <summary>
    /// Changes when another pool shelves the copy: the owner is the pool that took it in last.
    /// </summary>
    public TemplatePool? ThePool { get; internal set; }

    /// <summary>The number of the copy, among those of all pools.</summary>
    public int Seq { get; internal set; }
    public bool FromPool { get; internal set; }

    /// <summary>Null for an object that no pool made.</summary>
    internal static PoolState? Of(SceneObject clone) => HolderOf(clone)?.State as PoolState;

    internal static IPoolHolder? HolderOf(SceneObject clone)
    {
        // Copies come and go all the time: an enumerator would be garbage.
        for (var i = 0; i < clone.Components.Count; i++)
        {
            if (clone.Components[i] is IPoolHolder holder && HolderType.IsInstanceOfType(holder))
                return holder;
        }
        return null;
    }

    internal static Type HolderType
    {
        get
        {
            // Kept only after both checks passed. A failed lookup throws before the assignment, so
            // the next call tries again.
            if (field is not null)
                return field;
            var type = Solo<IKnowPoolHolderType>.One?.PoolHolderType;
            Mini.ThrowNullIf(type, "MW程序编写错误,IKnowPoolHolderType没有注册SOLO");
            Mini.ThrowIfFalse(type.IsAssignableTo(typeof(IPoolHolder)), "MW程序编写错误, {0}不是IKnowPoolHolderType", type);
            return field = type;
        }
    }
}

/// <summary>All pools hang below it.</summary>
public sealed class RootMB : SingletonMB<RootMB, RootMB>
{
    protected override void OnUpdate() => KXUtilsEx.TriggerNewFrame();

    protected override void OnDestroyed()
    {
        // The table is static and would otherwise outlive the root with entries for its pools.
        PoolConfig.PrefabPoolDict.Clear();
        ResourceLoader.AllocatedCount = 0;
        base.OnDestroyed();
    }
}
