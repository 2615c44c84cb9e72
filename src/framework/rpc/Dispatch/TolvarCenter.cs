using System.Diagnostics.CodeAnalysis;
using System.Reflection;

namespace KXFrameWork.Common;

/// <summary>The dispatch context that the program runs with. It is booted before anything names a type or a service.</summary>
public static class TolvarCenter
{
    private static readonly Lock booting = new();
    private static TolvarContext? context;

    [AllowNull]
    public static TolvarContext Context
    {
        get => context ?? throw new MWCodeBugException("TolvarCenter没有及时Boot");
        set => context = value;
    }

    public static TolvarContext BootDefault()
    {
        if (PlatformAware.NoEngineContext && TolvarContext.IsPlugin(typeof(TolvarCenter).Assembly))
            throw new AppCodeBugException("程序编写错误！Plugin下无法使用BootDefault");
        return Boot("default", link: true, cleanPluginMode: false, readyToServe: true);
    }

    /// <summary>
    /// The first call decides which context the program runs with. After the default one, others can be made at will; in
    /// all other cases a second call has to ask for the same.
    /// </summary>
    public static TolvarContext Boot(string name, bool link, bool cleanPluginMode, bool readyToServe)
    {
        lock (booting)
        {
            if (context is null)
                return BootFirst(name == "default" ? TolvarContext.Default : new(name, link, cleanPluginMode, readyToServe));
            if (context.IsDefault && name != "default")
                return new(name, link, cleanPluginMode, readyToServe);
            if ((link, cleanPluginMode) != (context.Linked, context.CleanPluginMode))
                throw new MWCodeBugException("TolvarCenter#" + name + "已经Boot，参数不同");
            return name == context.Name ? context
                : throw new MWCodeBugException("TolvarCenter#" + name + "已经Boot，旧名字" + context.Name);
        }
    }

    public static void AddAssemblies(string reason, params Assembly?[] asms) => Context.AddAssemblies(reason, asms);
    public static void ScanType(Type type) => Context.ScanType(type);

    public static ITolvarServiceRunner? FindRunner(Type inputType, Type outputType, string method) =>
        Context.FindRunner(inputType, outputType, method);

    private static TolvarContext BootFirst(TolvarContext first)
    {
        context = first;
        Dorrin.Boot(first.MContext);
        if (first.IsDefault)
            first.AddAssemblies("TolvarCenter.Boot", typeof(KXBasic).Assembly);
        first.AddAssemblies("TolvarCenter.Boot", typeof(TolvarCenter).Assembly);
        return first;
    }
}

/// <summary>Shows the services and types of all contexts, or of the one with a name.</summary>
[KXService("_SysInfo")]
public static class TolvarS
{
    /// <summary>Every method that can be called, with its addresses.</summary>
    public static string AllMethods => DumpRunners(showHidden: true);

    [KXSMethodLong] public static List<string> DumpContexts() => TolvarContext.DumpContexts();

    [KXSMethodLong]
    public static SortedDictionary<string, SortedDictionary<string, List<string>>> DumpTypes(string? name = null) =>
        Dump(name, static context => context.DumpTypes());

    [KXSMethodLong]
    public static SortedDictionary<string, SortedDictionary<string, List<string>>> DumpPluginTypes(string? name = null) =>
        Dump(name, static context => context.DumpPluginTypes());

    [KXSMethodLong]
    public static SortedDictionary<string, SortedDictionary<string, List<string>>> DumpDor(string? name = null) =>
        Dump(name, static context => context.MContext.DumpCachedTypes());

    [KXSMethodLong]
    public static SortedDictionary<string, List<string>> DumpDorNullTypes(string? name = null) =>
        Dump(name, static context => context.MContext.DumpNullTypes());

    [KXSMethodLong]
    public static SortedDictionary<string, List<string>> DumpDorAsm(string? name = null) =>
        Dump(name, static context => context.MContext.DumpAsms());

    [KXSMethodLong]
    public static string DumpRunners(bool complex = false, bool showHidden = false, string? category = null, string? name = null) =>
        TolvarContext.Named(name.NullIfInvisiable())
            .Select(context => "\r\n\r\n___________________ " + context.NameEx + " __________________\r\n\r\n"
                + context.DumpRunners(complex, showHidden, category.NullIfInvisiable()))
            .JoinByCRLF();

    private static SortedDictionary<string, T> Dump<T>(string? name, Func<TolvarContext, T> dump) =>
        new(TolvarContext.Named(name.NullIfInvisiable()).ToDictionary(static context => context.NameEx, dump));
}

public static class TolvarConfig
{
    /// <summary>For programs without a string service.</summary>
    public static bool DisableKXMethodStringRegister { get; set; }

    /// <summary>Calls that no method takes go to the one named "Any" with the same types.</summary>
    public static bool EnableAnyMethod { get; set; }
}

public static class TolvarCenterDefault
{
    public static readonly IKXLogger Logger = KXLogManager.GetLogger("Tolvar");

    public static TolvarContext Context => TolvarContext.Default;
}

public sealed class IDorrinTolvarImpl : SingletonI<IDorrinTolvarImpl, IDorrinTolvar>, IDorrinTolvar
{
    public void AddAssemblis(string reason, params Assembly?[] asms) => DorrinTolvarDefault.AddAssemblies(reason, asms);
}

/// <summary>The services of the default dispatch context.</summary>
public sealed class KXServiceProviderImpl : SingletonI<KXServiceProviderImpl, IKXServiceProvider>, IKXServiceProvider
{
    public object SyncObj => TolvarContext.Default.SyncObj;
    public void Add(string reason, params Assembly[] asms) => TolvarContext.Default.AddAssemblies(reason, asms);
    public void Remove(Assembly asm) => TolvarContext.Default.RemoveAssembly(asm);
    public void Replace(string reason, Assembly oldAsm, Assembly newAsm) => TolvarContext.Default.ReplaceAssembly(reason, oldAsm, newAsm);
}

/// <summary>Makes libraries known to the default context, for services and for types by name.</summary>
public static class DorrinTolvarDefault
{
    public static void AddAssemblies(string reason, params Assembly?[] asms)
    {
        DorrinContext.Default.AddAssemblies(reason, asms);
        TolvarContext.Default.AddAssemblies(reason, asms);
    }

    public static void AddTypes(params Type[] types)
    {
        foreach (var type in types)
        {
            DorrinContext.Default.Register(type);
            TolvarContext.Default.ScanType(type);
        }
    }
}
