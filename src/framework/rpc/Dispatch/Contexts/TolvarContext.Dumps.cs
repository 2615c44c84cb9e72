using System.Reflection;
using System.Runtime.Loader;

namespace KXFrameWork.Common;

// What developers look at when a method isn't found.
public sealed partial class TolvarContext
{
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
