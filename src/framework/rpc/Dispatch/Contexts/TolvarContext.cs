using System.Collections.Concurrent;

namespace KXFrameWork.Common;

/// <summary>
/// A named table of service methods. Calls name the context that they are for, or are looked up in all linked ones. A
/// context collects libraries and classes and scans them when the first call comes.
/// </summary>
public sealed partial class TolvarContext
{
    private const string DefaultName = "default";

    // The default context is made by the static initialiser, which needs the others above it.
    private static readonly IKXLogger logger = TolvarCenterDefault.Logger;
    private static readonly ConcurrentDictionary<string, WeakReference<TolvarContext>> instances = new(StringComparer.Ordinal);

    /// <summary>
    /// Guards what a context knows. Whoever holds the lock of another context may take that of the default one, never the
    /// other way round.
    /// </summary>
    private readonly object sync = new();

    public static TolvarContext Default { get; } = new();

    private TolvarContext()
    {
        (Name, Linked, MContext) = (DefaultName, true, DorrinContext.Default);
        instances[Name] = new(this);
    }

    /// <param name="link">Takes part in calls that name no context.</param>
    /// <param name="cleanPluginMode">Keeps its services out of the default context.</param>
    /// <param name="readyToServe">Calls find it at once; else after <see cref="ReadyToServe"/>.</param>
    public TolvarContext(string name, bool link, bool cleanPluginMode, bool readyToServe)
    {
        (Name, Linked, CleanPluginMode) = (name, link, cleanPluginMode);
        MContext = name == DefaultName ? DorrinContext.Default : new(name);
        Log.Debug("{0} 创建 挂接{1} 干净{2} Ready{3}", NameDbg, link.ToRW(), cleanPluginMode.ToRW(), readyToServe.ToRW());
        if (readyToServe)
            ReadyToServe("构造函数");
    }

    public string Name { get; }
    public bool Linked { get; }
    public bool CleanPluginMode { get; }

    /// <summary>The types that its calls can name.</summary>
    public DorrinContext MContext { get; }

    /// <summary>Held while services come and go.</summary>
    public object SyncObj => sync;

    public int Seq { get; } = SeqHelper<TolvarContext>.NextSeq;
    public bool IsDefault => this == Default;
    public string NameDbg => "TV#{0}[{1}]".f(Seq, Name);
    public string NameEx => "#{0:00} {1} {2} {3}".f(Seq, CleanPluginMode ? "⬦" : "⬥", Linked ? "☁" : "X\uFE0F", Name);

    private static IKXLogger Log => logger.NoTouch();

    /// <param name="name">Null for the default context.</param>
    public static TolvarContext GetContext(string? name) =>
        name is null ? Default : FindContext(name) ?? throw new Exception("找不到TolvarContext[" + name + "]");

    internal static TolvarContext? FindContext(string name) =>
        instances.TryGetValue(name, out var found) && found.TryGetTarget(out var context) ? context : null;

    /// <summary>Offers the context to calls. They stop finding it when nobody else holds it any more.</summary>
    public TolvarContext ReadyToServe(string reason)
    {
        lock (instances)
        {
            if (instances.TryGetValue(Name, out var found) && found.TryGetTarget(out var old))
            {
                if (old == this)
                    return this;
                Log.Warn("TolvarContext名称可能冲突[{0}]：新的[{1}]覆盖的老的[{2}]", Name, NameEx, old.NameEx);
            }
            Log.Debug("{0} Ready to Serve [{1}]", NameDbg, reason);
            instances[Name] = new(this);
        }
        return this;
    }

    /// <summary>Calls no longer find the context.</summary>
    public void RemoveIf(string reason)
    {
        if (Name == DefaultName)
            throw new Exception("缺省的TolvarContext不可以卸载");
        lock (instances)
        {
            var offered = instances.TryGetValue(Name, out var found) && found.TryGetTarget(out var context) && context == this;
            if (offered)
                instances.TryRemove(Name, out _);
            Log.Info(offered ? "{0} 刚刚移除 [{1}]" : "{0} 已经移除", NameDbg, reason);
        }
    }

    public void RemoveIfNotDefault(string reason)
    {
        if (!IsDefault)
            RemoveIf(reason);
    }

    private static IEnumerable<TolvarContext> Alive()
    {
        // Not over the values: those are a copy, made under all locks of the dictionary.
        foreach (var (_, one) in instances)
            if (one.TryGetTarget(out var context))
                yield return context;
    }
}
