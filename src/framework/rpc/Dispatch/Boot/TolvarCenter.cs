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
