namespace KXFrameWork.Common;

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
