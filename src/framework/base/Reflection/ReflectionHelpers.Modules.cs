using System.Diagnostics.CodeAnalysis;
using System.Globalization;
using System.Reflection;

namespace MLib;

// Modules, and what is only known by name in them: classes, methods, plug-ins.
public static partial class ReflectionHelpers
{
    private const BindingFlags PublicStatic = BindingFlags.Static | BindingFlags.Public | BindingFlags.FlattenHierarchy;
    private const string NoMainAssembly = "找不到MainAssembly";

    /// <summary>What every program has loaded: the platform, and the packages that this project uses.</summary>
    private static readonly string[] sharedModules =
    [
        "System", "Microsoft.", "mscorlib", "netstandard", "WindowsBase", "NLog", "Newtonsoft.Json", "YamlDotNet",
        "ICSharpCode.SharpZipLib",
    ];

    /// <summary>Tells when types of a module can't be loaded.</summary>
    public static bool ShowSafeGetTypeWarn { get; set; } = KXRuntimeOptions.Has("Log_Warn_SafeGetTypes", false);

    public static bool SureSharedLowLib(string moduleName) => sharedModules.Any(one => moduleName.StartsWithG(one));

    /// <summary>All types of a module that can be loaded.</summary>
    public static Type[] SafeGetTypes(this Assembly module)
    {
        try
        {
            return module.GetTypes();
        }
        catch (ReflectionTypeLoadException e)
        {
            if (ShowSafeGetTypeWarn)
                DefaultLogger.One.Error("{0}.GetTypes异常 {1}", module.GetName().Name, e);
            return [.. e.Types.OfType<Type>()];
        }
        catch (Exception e)
        {
            throw new Exception($"GetTypes({module.GetName().Name})异常 {e.Message}", e);
        }
    }

    /// <summary>The module of each type.</summary>
    public static Assembly[] ToAsmArray(this IEnumerable<Type>? types) => [.. (types ?? []).Select(GetAssembly)];

    public static Assembly GetAssembly(this Type type) => type.Assembly;

    /// <summary>The name, a blank and the file with forward slashes.</summary>
    public static string GetNameAndLoc(this Assembly module) =>
        $"{module.GetName().Name} {module.Location.Replace('\\', '/')}";

    public static string GetAsmNameAndLoc(this Type type) => type.Assembly.GetNameAndLoc();

    /// <summary>What the build wrote under "CompileTimestamp"; fails without.</summary>
    public static string? GetCompileTime(this Assembly module) =>
        module.GetCustomAttributes<AssemblyMetadataAttribute>().First(one => one.Key == "CompileTimestamp").Value;

    /// <summary>The UTC time behind "+build" in a module's version, if the build put one there.</summary>
    public static DateTime? GetBuildDateMW(this Assembly module)
    {
        const string mark = "+build";
        var version = module.GetCustomAttribute<AssemblyInformationalVersionAttribute>()?.InformationalVersion;
        var at = version?.IndexOf(mark, StringComparison.Ordinal) ?? -1;
        const DateTimeStyles utc = DateTimeStyles.AssumeUniversal | DateTimeStyles.AdjustToUniversal;
        return at > 0 && DateTime.TryParseExact(
            version.AsSpan(at + mark.Length), "yyyyMMddHHmmss", CultureInfo.InvariantCulture, utc, out var built)
            ? built
            : null;
    }

    private static Assembly MainAssembly => PlatformAware.MainAssembly ?? throw new Exception(NoMainAssembly);

    /// <summary>The singleton of the named class, or a new object. Null when there is none that is a T.</summary>
    /// <param name="msg">What happened, for a log.</param>
    public static T? LoadByNameFromAssembly<T>(this Assembly module, string typeName, out string msg) where T : class
    {
        var moduleName = module.GetName().Name;
        var label = $"{typeName}@{moduleName}";
        if (module.GetType(typeName) is not { } type)
        {
            msg = TypeMissing(module, typeName);
            return null;
        }
        object? made;
        if (typeof(IKXSingletonTag).IsAssignableFrom(type))
        {
            var instance = type.GetProperty("Instance", PublicStatic)
                ?? throw new Exception("MW程序编写错误：" + label + " 里面找不到 Instance");
            made = instance.GetValue(null, BindingFlags.DoNotWrapExceptions, null, null, null);
            msg = made is null ? "[Instance@" + label + "]返回为null" : "成功取得 Instance@" + label;
        }
        else
        {
            made = type.GetConstructor([])?.Invoke(BindingFlags.DoNotWrapExceptions, null, null, null);
            msg = (made is null ? "无法new " : "成功 new ") + label;
        }
        if (made is not (null or T))
            msg = $"失败 [{label}] 无法转换为 [{typeof(T)}]";
        return made as T;
    }

    /// <inheritdoc cref="LoadByNameFromAssembly{T}"/>
    public static T? LoadByName<T>(string moduleName, string typeName, out string msg) where T : class
    {
        if (FindModule(moduleName) is { } module)
            return module.LoadByNameFromAssembly<T>(typeName, out msg);
        msg = "找不到Assembly[" + moduleName + "]";
        return null;
    }

    /// <inheritdoc cref="LoadByNameFromAssembly{T}"/>
    public static T? LoadByNameFromMainAssembly<T>(string typeName, out string msg) where T : class
    {
        if (PlatformAware.MainAssembly is { } module)
            return module.LoadByNameFromAssembly<T>(typeName, out msg);
        msg = NoMainAssembly;
        return null;
    }

    /// <summary>Fails when there is no such type.</summary>
    public static Type LoadByNameFromAssembly(this Assembly module, string typeName) =>
        module.GetType(typeName) ?? throw new Exception(TypeMissing(module, typeName));

    /// <summary>Makes the named class the service T: in its slot, or in the container if it isn't meant for slots.</summary>
    /// <param name="msg">What happened, for a log.</param>
    public static bool TryRegisterThisTypeInAssembly<T>(string moduleName, string typeName, out string msg) where T : class
    {
        if (FindModule(moduleName) is { } module)
            return TryRegister(module.LoadByNameFromAssembly<T>(typeName, out msg));
        msg = "找不到Assembly [" + moduleName + "]";
        return false;
    }

    /// <inheritdoc cref="TryRegisterThisTypeInAssembly{T}"/>
    public static bool TryRegisterThisTypeInMainAssembly<T>(string typeName, out string msg) where T : class =>
        TryRegister(LoadByNameFromMainAssembly<T>(typeName, out msg));

    /// <summary>Calls a public static method; null when there is none.</summary>
    public static object? InvokeG(this Assembly module, string typeName, string methodName, params object?[] args) =>
        module.GetType(typeName)?.GetMethod(methodName, PublicStatic)
            ?.Invoke(null, BindingFlags.DoNotWrapExceptions, null, args, null);

    /// <summary>Finds a static method that answers yes or no without arguments.</summary>
    public static bool TryGetStaticPredictMethod(this Type type, string name, [NotNullWhen(true)] out MethodInfo? method)
    {
        method = type.GetMethod(name, PublicStatic | BindingFlags.NonPublic, []);
        if (method?.ReturnType != typeof(bool))
            method = null;
        return method is not null;
    }

    /// <summary>What such a method answers.</summary>
    public static bool TryInvokeStaticPredictMethod(this Type type, string name, bool defaultValue, out bool methodExists)
    {
        methodExists = type.TryGetStaticPredictMethod(name, out var method);
        return methodExists ? method!.CreateDelegate<Func<bool>>()() : defaultValue;
    }

    /// <summary>Calls a public static method of the program's own code; fails when there is none.</summary>
    public static object? LoadAndExecuteStaticInMainAssembly(string typeName, string methodName, params object?[] args) =>
        GetStatic(MainAssembly.LoadByNameFromAssembly(typeName), methodName)
            .Invoke(null, BindingFlags.DoNotWrapExceptions, null, args, null);

    /// <summary>Makes a public static method of the program's own code a step of the boot.</summary>
    /// <param name="enableMethod">A public static method that says whether the step is to run.</param>
    public static void RegisterThisTypeInMainAssemblyToOrderedManualBootLoader(
        string typeName, int order, string? enableMethod, string method)
    {
        var type = MainAssembly.LoadByNameFromAssembly(typeName);
        var action = GetStatic(type, method).CreateDelegate<Action>();
        var enable = enableMethod is null ? null : type.GetMethod(enableMethod, PublicStatic, []);
        OrderedManualBootLoader.Add(
            type, order, type.Name, enable?.ReturnType == typeof(bool) ? enable.CreateDelegate<Func<bool>>() : null, action);
    }

    private static bool TryRegister<T>(T? instance) where T : class
    {
        if (instance is IFreeNewSingleton)
            Solo<T>.Bind(instance);
        else if (instance is not null)
            Container.Register(() => instance);
        return instance is not null;
    }

    private static Assembly? FindModule(string name) =>
        AppDomain.CurrentDomain.GetAssemblies().FirstOrDefault(one => one.GetName().Name == name);

    private static MethodInfo GetStatic(Type type, string name) =>
        type.GetMethod(name, PublicStatic) ?? throw new Exception("找不到 " + name);

    private static string TypeMissing(Assembly module, string typeName) =>
        "[" + module.GetName().Name + "]找不到Type[" + typeName + "]";

    /// <summary>Runs the hook that a module names with <see cref="KXHasEntryPointAttribute"/>, if any. Never throws.</summary>
    public static void TryInvokeKXOnLoaded(this Assembly module) =>
        TryInvoke<KXHasEntryPointAttribute, IRunWhenAsmLoaded>(module, hook => hook.OnAsmLoaded());

    public static void TryInvokePluginLoad(
        this Assembly module, bool cleanPluginMode, string pk, string allPluginsPersistentRootFolder, string plugInFolder,
        string configJson) =>
        TryInvokePlugin(
            module, one => one.OnLoad(cleanPluginMode, pk, allPluginsPersistentRootFolder, plugInFolder, configJson));

    public static void TryInvokePluginUnload(this Assembly module, bool newVerLoaded, string reason) =>
        TryInvokePlugin(module, one => one.OnUnload(newVerLoaded, reason));

    /// <summary>Fails for a module that was loaded from memory.</summary>
    public static void TryInvokePluginLoadInMainDomain(
        this Assembly module, bool cleanPluginMode, string pk, string allPluginsPersistentRootFolder)
    {
        Mini.ThrowIfTrue(module.Location.Length == 0, "ASM[{0}] 属于动态加载，无法直接在MainDomain中使用", module.GetName().Name);
        TryInvokePlugin(module, one => one.OnLoadInMainDomain(cleanPluginMode, pk, allPluginsPersistentRootFolder));
    }

    /// <summary>Makes the class that a module's annotation names and hands it over. What fails is told on the console.</summary>
    public static void TryInvoke<TAttribute, TInterface>(this Assembly module, Action<TInterface> action)
        where TAttribute : Attribute, IHasType where TInterface : class
    {
        TAttribute? annotation = null;
        try
        {
            annotation = module.GetCustomAttribute<TAttribute>();
            if (annotation is null)
                return;
            if (typeof(TInterface).IsAssignableFrom(annotation.TheType))
                action((TInterface)Activator.CreateInstance(annotation.TheType)!);
            else
                MLibMin.MLibBasicSupport.Warn(
                    "[{0}.dll]>[{1}]不是[{2}]", module.GetName().Name, annotation.TheType, typeof(TInterface));
        }
        catch (Exception e)
        {
            MLibMin.MLibBasicSupport.Error(
                "TryInvoke执行异常 [{0}.dll]>[{1}]>[{2}] {3}", module.GetName().Name,
                annotation?.GetType().GetSourceName() ?? "NA", annotation?.TheType.GetSourceName() ?? "NA", e);
        }
    }

    private static void TryInvokePlugin(Assembly module, Action<IPluginController> action) =>
        TryInvoke<KXPlugInControllerAttribute, IPluginController>(module, action);
}
