using System.Collections.Concurrent;
using System.Reflection;
using System.Runtime.ExceptionServices;

namespace KXFrameWork.Common;

// What the context is given, and how it becomes runners.
public sealed partial class TolvarContext
{
    private readonly RunnerTable runners = new();
    private readonly HashSet<Assembly> assemblies = [];
    private readonly HashSet<Type> typesBeforeWorking = [];
    private readonly HashSet<Type> scannedTypes = [];
    private readonly HashSet<Type> excludedTypes = [];
    private readonly HashSet<Type> enabledTypes = [];
    private readonly ConcurrentDictionary<Type, LocalExecutor> executors = [];
    private volatile bool working;

    public void AddAssemblies(string reason, params Assembly?[] asms)
    {
        if (DorrinConfig.TraceAddAsm)
            Mini.Info("TolvarAdd({0}, {1})", reason,
                asms.OfType<Assembly>().Distinct().Select(static one => one.GetName().Name).Order(StringComparer.Ordinal).JoinByComma());
        lock (sync)
            Add(asms);
    }

    /// <summary>Adds the libraries of these types, for services and for types by name.</summary>
    public void AddAssembliesWithDorrin(string reason, params Type[] types)
    {
        AddAssemblies(reason, types.ToAsmArray());
        MContext.AddAssemblies(reason, types.ToAsmArray());
    }

    public void ScanType(Type type)
    {
        lock (sync)
            Scan(type);
    }

    public void ScanTypes(params Type[] types)
    {
        foreach (var type in types)
            ScanType(type);
    }

    /// <summary>Lets calls reach a service that is disabled by default, in this context alone.</summary>
    /// <param name="registerKX">Tells the string service about the new names.</param>
    public void Enable(Type type, bool skipScan = false, bool registerKX = false)
    {
        if (type.GetAttrNoInherit<KXServiceAttribute>() is { DisabledByDefault: true })
            lock (sync)
                enabledTypes.Add(type);
        if (skipScan && !registerKX)
            return;
        ScanType(type);
        if (registerKX)
            RegisterStringsIfNotDisabledByAppConfig("注册新类型");
    }

    public void EnablePlugInMode(Type type) => Enable(type, registerKX: true);

    /// <summary>Forgets a library. What the default context learned from this one stays there.</summary>
    public void RemoveAssembly(Assembly? asm0)
    {
        if (asm0 is null)
            return;
        lock (sync)
        {
            foreach (var type in executors.Keys.Where(type => type.Assembly == asm0))
                executors.TryRemove(type, out _);
            assemblies.Remove(asm0);
            typesBeforeWorking.RemoveWhere(type => type.Assembly == asm0);
            var types = scannedTypes.RemoveWhere(type => type.Assembly == asm0);
            if (working)
                Log.Info("移除[ASM:{0}]: Type[{1}个]，Method[{2}个]", asm0.GetName().Name, types, runners.RemoveOf(asm0));
        }
    }

    /// <summary>Puts the new version of a plug-in into the place of the old one. No call comes in between.</summary>
    public void ReplaceAssembly(string reason, Assembly? asm0, Assembly asm1)
    {
        lock (sync)
        {
            RemoveAssembly(asm0);
            var (types, keys) = (scannedTypes.Count, runners.Keys.Count());
            AddAssemblies(reason, asm1);
            if (working)
                Log.Info("增加[ASM:{0}]: Type[{1}个], Method[{2}个]",
                    asm1.GetName().Name, scannedTypes.Count - types, runners.Keys.Count() - keys);
        }
    }

    public LocalExecutor GetLocalExecutorCached(Type type) =>
        executors.GetOrAdd(type, static (type, context) => new(context, type), this);

    /// <summary>Scans what the context was given, once. Everyone who looks something up asks for it.</summary>
    public void TryInitIf()
    {
        if (working)
            return;
        lock (sync)
        {
            if (working)
                return;
            working = true;
            ScanAll();
        }
        RegisterStringsIfNotDisabledByAppConfig("Tolvar初始化");
    }

    /// <summary>The number of new keys, in all contexts that offer the method.</summary>
    internal int Register(ITolvarServiceRunner runner)
    {
        if (!CleanPluginMode && !runner.Method.NoGlobal)
            return Default.Add(runner) + (IsDefault ? 0 : Add(runner));
        if (IsDefault)
            throw new MWCodeBugException("MW程序编写错误：全局TolvarContext扫描了非全局Type");
        return Add(runner);
    }

    private int Add(ITolvarServiceRunner runner)
    {
        // Now, since peers can use up what the context learns by names alone.
        foreach (var type in runner.Method.CarriedTypes)
            MContext.Register(type);
        lock (sync)
            return runners.Add(runner);
    }

    private void Add(IEnumerable<Assembly?> libraries)
    {
        foreach (var library in libraries)
            if (library is not null && assemblies.Add(library) && working)
                foreach (var type in library.SafeGetTypes())
                    Scan(type);
    }

    private void Scan(Type type)
    {
        if (type.GetAttrNoInherit<KXServiceAttribute>() is not { } service || (service.NoGlobal && IsDefault))
            return;
        if (ServiceSettings.IsExcluded(type))
            excludedTypes.Add(type);
        else if (!working)
            typesBeforeWorking.Add(type);
        else if (!scannedTypes.Contains(type))
        {
            if (scannedTypes.Count == 0 && KXRuntimeOptions.Has("Log_TolvarFirstScan", false))
                Log.Info("₪Tolvar初次扫描\r\n" + Environment.StackTrace);
            GetLocalExecutorCached(type);
            scannedTypes.Add(type);
        }
    }

    // A faulty class mustn't take the others with it: nobody would scan them again.
    private void ScanAll()
    {
        var errors = new List<Exception>();
        foreach (var type in typesBeforeWorking.Concat(assemblies.SelectMany(LoadTypes)))
            Try(() => Scan(type));
        typesBeforeWorking.Clear();
        if (errors is [var first, ..])
            ExceptionDispatchInfo.Throw(errors.Count == 1 ? first : new AggregateException(errors));

        Type[] LoadTypes(Assembly library)
        {
            Type[] types = [];
            Try(() => types = library.SafeGetTypes());
            return types;
        }

        void Try(Action action)
        {
            try
            {
                action();
            }
            catch (Exception e)
            {
                Mini.Error(e, "Tolvar初始化异常");
                errors.Add(e);
            }
        }
    }
}
