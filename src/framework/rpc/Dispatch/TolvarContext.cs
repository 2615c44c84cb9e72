using System.Collections.Concurrent;
using System.Reflection;
using System.Runtime.Loader;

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

    // How calls find their method.

    /// <summary>By a formal address or a simple key. Null when there is no such method, or several.</summary>
    public ITolvarServiceRunner? FindRunner(string easyMethodName_Address) => Find(easyMethodName_Address);

    /// <summary>As <see cref="FindRunner(string)"/>, in all linked contexts.</summary>
    public static ITolvarServiceRunner? SmartFindRunner(string easyMethodName_Address) =>
        Linkeds().Select(context => context.Find(easyMethodName_Address)).FirstOrDefault(static found => found is not null);

    /// <summary>
    /// By what a call carries. A method that returns the result itself comes before one that returns a task of it.
    /// </summary>
    /// <param name="typeStrs">The names of the result's type and those of the arguments.</param>
    /// <param name="keyDbgOnly">What was looked for, when nothing was found.</param>
    public ITolvarServiceRunner? FindRunnerWithRetSyncOrAsync(
        string method, ReadOnlySpan<string> typeStrs, out string? keyDbgOnly)
    {
        var found = FindSyncOrAsync(method, typeStrs);
        keyDbgOnly = found is null ? MethodKey.Text(method, typeStrs) : null;
        return found;
    }

    /// <summary>
    /// As <see cref="FindRunnerWithRetSyncOrAsync"/>, in all linked contexts. When several have the method, any may answer.
    /// </summary>
    public static ITolvarServiceRunner? SmartFindRunnerWithRetSyncOrAsync(
        string method, ReadOnlySpan<string> typeStrs, out string? keyDbgOnly)
    {
        keyDbgOnly = null;
        foreach (var context in Alive())
            if (context.Linked && context.FindSyncOrAsync(method, typeStrs) is { } found)
                return found;
        keyDbgOnly = MethodKey.Text(method, typeStrs);
        return null;
    }

    // By types. The method "Any" takes what no other does.

    public ITolvarServiceRunner? FindRunner(string inputType, string outputType, string method) =>
        Look(method, [outputType, inputType], isAsync: false, any: true).Runner;

    public ITolvarServiceRunner? FindRunner(Type inputType, Type outputType, string method) =>
        FindRunner(outputType, method, inputType);

    public ITolvarServiceRunner? FindRunner(Type outputType, string method, params ReadOnlySpan<Type> args) =>
        Look(method, NamesOf(outputType, args), isAsync: false, any: true).Runner;

    /// <summary>Takes a method that returns a task of the output, too.</summary>
    public ITolvarServiceRunner? FindRunnerSyncOrAsync(Type outputType, string method, params ReadOnlySpan<Type> args) =>
        FindSyncOrAsync(method, NamesOf(outputType, args), any: true);

    /// <inheritdoc cref="FindRunnerSyncOrAsync"/>
    /// <param name="async">It is one that returns a task.</param>
    public ITolvarServiceRunner? FindRunner(Type outputType, string method, out bool async, params ReadOnlySpan<Type> args)
    {
        var found = FindRunnerSyncOrAsync(outputType, method, args);
        async = found is { IsAsync: true };
        return found;
    }

    /// <summary>Follows a path of properties from an object to a method: see <see cref="LocalExecutor.Find"/>.</summary>
    public (object Service, ITolvarServiceRunner Runner, string Method) FindLocalRunner(
        object service, string exp, bool offeredOnly = false) =>
        GetLocalExecutorCached(service.GetType()).Find(service, exp, offeredOnly);

    private static IEnumerable<TolvarContext> Linkeds() => Alive().Where(static context => context.Linked);

    private static string[] NamesOf(Type output, ReadOnlySpan<Type> args)
    {
        var names = new string[args.Length + 1];
        names[0] = output.ToString();
        for (var i = 0; i < args.Length; i++)
            names[i + 1] = args[i].ToString();
        return names;
    }

    private ITolvarServiceRunner? FindSyncOrAsync(string method, ReadOnlySpan<string> types) =>
        FindSyncOrAsync(method, types, TolvarConfig.EnableAnyMethod);

    private ITolvarServiceRunner? FindSyncOrAsync(string method, ReadOnlySpan<string> types, bool any)
    {
        var (runner, exists) = Look(method, types, isAsync: false, any);
        return exists ? runner : Look(method, types, isAsync: true, any).Runner;
    }

    /// <summary>A method that is disabled exists, and nothing else takes its calls.</summary>
    private (ITolvarServiceRunner? Runner, bool Exists) Look(string method, ReadOnlySpan<string> types, bool isAsync, bool any)
    {
        using var key = new MethodKey(method, types, isAsync);
        var found = Look(key.Span);
        return found.Exists || !any ? found : Look("Any", types, isAsync, any: false);
    }

    private ITolvarServiceRunner? Find(ReadOnlySpan<char> key) => Look(key).Runner;

    private (ITolvarServiceRunner? Runner, bool Exists) Look(ReadOnlySpan<char> key)
    {
        TryInitIf();
        lock (sync)
            return runners.Find(key) is { } found ? (found.NullIfDisbled(this), true) : default;
    }

    internal bool IsDisabled(ITolvarServiceRunner runner)
    {
        if (!runner.Method.DisabledByDefault)
            return false;
        lock (sync)
            return !enabledTypes.Contains(runner.Method.Class);
    }

    // The names that calls carry. Those that the string service knows travel as numbers.

    /// <summary>All addresses, and the names of all types that calls can carry.</summary>
    public List<string> DumpStrings()
    {
        TryInitIf();
        lock (sync)
        {
            var names = new HashSet<string>(runners.Keys, StringComparer.Ordinal);
            foreach (var (_, runner) in runners.Runners)
                runner.FillTypeNames(names);
            return [.. names];
        }
    }

    public Task RegisterStringsIfNotDisabledByAppConfig(string reason)
    {
        if (!ServiceSettings.UploadDisabled)
            return RegisterStrings(reason);
        Log.Info("当前配置禁用String上传");
        return Task.CompletedTask;
    }

    /// <summary>Sends the names to the string service in the background. Without one there is nothing to do.</summary>
    public Task RegisterStrings(string reason) => Solo<IRpcStringService>.Exists
        ? Task.Run(() => RpcStringService.Upload(this, reason)).CatchAndLogFatal(
            "无法上传KXMethod字符串列表到[" + Name + "][" + StringServiceConstHolder.StringServiceHost + "]", logger)
        : Task.CompletedTask;

    // What developers look at when a method isn't found.

    /// <param name="complex">With the namespaces of types.</param>
    /// <param name="showHidden">With the categories that begin with "_".</param>
    public string DumpRunners(bool complex = false, bool showHidden = false, string? category = null)
    {
        TryInitIf();
        lock (sync)
            return runners.Runners
                .Where(one => category is not null ? one.Runner.Method.Category == category
                    : showHidden || !one.Runner.Method.Category.StartsWithG("_"))
                .GroupBy(one => Describe(one.Runner, complex), static one => "\t\t\t" + one.Key)
                .Select(static one => one.Key + "\r\n" + one.Order(StringComparer.Ordinal).JoinByCRLF())
                .Order(StringComparer.Ordinal)
                .JoinC("\r\n\r\n");
    }

    /// <summary>The classes that the context knows, by library.</summary>
    public SortedDictionary<string, List<string>> DumpTypes() => DumpTypes(static _ => true, static _ => true);

    public SortedDictionary<string, List<string>> DumpPluginTypes() => DumpTypes(static type => IsPlugin(type.Assembly), IsPlugin);

    public SortedDictionary<string, List<string>> DumpTypes(Func<Type, bool> cond, Func<Assembly, bool> condA)
    {
        lock (sync)
        {
            var types = enabledTypes.Concat(scannedTypes).Concat(excludedTypes).Concat(typesBeforeWorking).Concat(executors.Keys).ToHashSet();
            return new(assemblies.Concat(types.Select(static type => type.Assembly)).Distinct().Where(condA).ToDictionary(
                static library => library.GetNameAndLoc(),
                library => types.Where(type => type.Assembly == library && cond(type))
                    .Select(static type => type.GetSourceName()).ToList().SortByOrdinal()));
        }
    }

    public List<string> DumpPluginAsms()
    {
        lock (sync)
            return [.. assemblies.Where(IsPlugin).Select(static one => one.GetName().Name!).Order()];
    }

    public static List<string> DumpContexts() =>
        [.. instances.Select(static one => one.Value.TryGetTarget(out var context) ? context.NameEx : one.Key + " !GC").Order()];

    public static string DumpContextsSingleLine() => DumpContexts().JoinByComma();

    /// <summary>The contexts that calls can name, or the one of a name.</summary>
    internal static IEnumerable<TolvarContext> Named(string? name) =>
        Alive().Where(context => name is null || context.Name == name).OrderBy(static context => context.NameEx, StringComparer.Ordinal);

    /// <summary>Plug-ins are loaded beside the program, so that they can be replaced.</summary>
    internal static bool IsPlugin(Assembly library) => AssemblyLoadContext.GetLoadContext(library) != AssemblyLoadContext.Default;

    private string Describe(ITolvarServiceRunner runner, bool complex)
    {
        var method = runner.Method;
        return method.Category + "\r\n\t" + method.NameSpace + "\r\n\t\t" + runner.DisabledOrEmpty(this)
            + runner.GetMethodSigniture(!complex)
            + (method.QueueId == 0 ? "" : " Q#" + method.QueueId);
    }
}

/// <summary>Finds runners by types that the compiler knows: those of the arguments, then that of the result.</summary>
public static class TolvarContextTyped
{
    public static ExecContextWithType<TRet>? FindRunner<TRet>(this TolvarContext context, string method) =>
        Typed<TRet>(context.FindRunner(typeof(TRet), method));

    public static ExecContextWithType<TRet>? FindRunner<T, TRet>(this TolvarContext context, string method) =>
        Typed<TRet>(context.FindRunner(typeof(TRet), method, typeof(T)));

    public static ExecContextWithType<TRet>? FindRunner<T1, T2, TRet>(this TolvarContext context, string method) =>
        Typed<TRet>(context.FindRunner(typeof(TRet), method, typeof(T1), typeof(T2)));

    public static ExecContextWithType<TRet>? FindRunner<T1, T2, T3, TRet>(this TolvarContext context, string method) =>
        Typed<TRet>(context.FindRunner(typeof(TRet), method, typeof(T1), typeof(T2), typeof(T3)));

    public static ExecContextWithType<TRet>? FindRunner<T1, T2, T3, T4, TRet>(this TolvarContext context, string method) =>
        Typed<TRet>(context.FindRunner(typeof(TRet), method, typeof(T1), typeof(T2), typeof(T3), typeof(T4)));

    public static ExecContextWithType<TRet>? FindRunner<T1, T2, T3, T4, T5, TRet>(this TolvarContext context, string method) =>
        Typed<TRet>(context.FindRunner(typeof(TRet), method, typeof(T1), typeof(T2), typeof(T3), typeof(T4), typeof(T5)));

    /// <summary>Takes a method that returns a task of the result, too.</summary>
    public static ExecContextWithType<TRet>? FindRunnerSyncOrAsync<T, TRet>(this TolvarContext context, string method) =>
        Typed<TRet>(context.FindRunnerSyncOrAsync(typeof(TRet), method, typeof(T)));

    private static ExecContextWithType<T>? Typed<T>(ITolvarServiceRunner? runner) => runner is null ? null : new(runner);
}
