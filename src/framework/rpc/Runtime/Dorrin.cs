using System.Collections.Concurrent;
using System.Reflection;
using KXFrameWork.DTO.Tolvar;

namespace KXFrameWork.Common;

/// <summary>The types of the dispatch context that the program runs with.</summary>
public static class Dorrin
{
    private static DorrinContext? context;

    public static DorrinContext Context => context ?? throw new MWCodeBugException("TolvarCenter没有及时Boot");

    public static void Boot(DorrinContext c) => context = c;

    public static void AddAssemblies(string reason, params Assembly?[] asms) => Context.AddAssemblies(reason, asms);
}

/// <summary>Tells which type a name in a call, a save or a table means.</summary>
public interface IDorrin : IKnowTypesByName
{
    string Name { get; }

    /// <summary>Makes a type known by its full name, unless that is taken.</summary>
    void Register(Type type);

    /// <summary>Makes a type known by a name; fails when another type has it.</summary>
    void Register(Type type, string strType);

    /// <summary>Looks for types in these libraries, too.</summary>
    void AddAssemblies(string reason, params Assembly?[] asms);
}

public static class DorrinConfig
{
    /// <summary>Says which libraries are searched for types.</summary>
    public static bool TraceAddAsm { get; set; } = KXRuntimeOptions.Has("Log_TraceAddAsm", false);
}

/// <summary>
/// The types that one dispatch context knows by name. Names are those that <see cref="Type.ToString"/> writes, without
/// libraries. An answer is kept, also that there is no such type, so libraries come first.
/// </summary>
public sealed class DorrinContext : IDorrin
{
    // Peers can ask for any name. One that nests types in each other long enough would end the process.
    private const int LongestName = 4096;
    private const int MostUnknown = 10_000;

    // Those that are made of others, such as lists of lists. The platform never forgets one.
    private const int MostComposed = 10_000;

    private readonly ConcurrentDictionary<string, Type?> types = new(StringComparer.Ordinal);
    private readonly HashSet<Assembly> assemblies = [];
    private int unknown, composed;

    public DorrinContext(string name)
    {
        Name = name;
        AddAssemblies("构造函数", typeof(DorrinContext).Assembly);
    }

    public static DorrinContext Default { get; } = new("default");

    public string Name { get; }
    public bool IsDefault => this == Default;

    public Type? LoadTypeCached(string typeName)
    {
        if (types.TryGetValue(typeName, out var known))
            return known;
        if (typeName.Contains('[') && Interlocked.Increment(ref composed) > MostComposed)
            return null;
        var type = LoadType(typeName);
        if (type is null && (typeName.Length > LongestName || Interlocked.Increment(ref unknown) > MostUnknown))
            return null;
        return types.GetOrAdd(typeName, type);
    }

    /// <summary>As <see cref="LoadTypeCached"/>, looking anew.</summary>
    public Type? LoadType(string typeName)
    {
        if (typeName.Length > LongestName)
            return null;
        try
        {
            return Type.GetType(typeName, RefuseAssembly, Find, throwOnError: false);
        }
        catch (Exception e) when (e is ArgumentException or TypeLoadException or IOException or BadImageFormatException)
        {
            // Names come from outside, and some aren't even names.
            return null;
        }
    }

    public void Register(Type type) => types.TryAdd(type.ToString(), type);

    public void Register(Type type, string strType)
    {
        if (types.GetOrAdd(strType, type) is { } known && known != type)
            throw new MWCodeBugException("MW程序编写错误：[{0}]注册了两个类型[{1}] [{2}]".f(strType, type, known));
        types[strType] = type;
    }

    public void AddAssemblies(string reason, params Assembly?[] asms)
    {
        if (DorrinConfig.TraceAddAsm)
            Mini.Info("DorAdd({0}, {1})", reason,
                asms.OfType<Assembly>().Select(static one => one.GetName().Name).Order(StringComparer.Ordinal).JoinByComma());
        lock (assemblies)
            assemblies.UnionWith(asms.OfType<Assembly>());
    }

    private static Assembly? RefuseAssembly(AssemblyName name)
    {
        DefaultLogger.One.Error("KXF不支持带Assembly的类型加载 [{0}]", name);
        return null;
    }

    private Type? Find(Assembly? assembly, string name, bool ignoreCase)
    {
        lock (assemblies)
            foreach (var one in assemblies)
                if (one.GetType(name, throwOnError: false) is { } found)
                    return found;
        return Type.GetType(name, throwOnError: false);
    }

    // What developers look at when a type isn't found.

    /// <summary>Throws when types that are made of others aren't found by their own names, and shows those that were.</summary>
    public void SelfTest()
    {
        SelfTest<List<TolvarDemoInfo>>();
        SelfTest<Dictionary<string, TolvarDemoInfo>>();
        SelfTest<TolvarDemoInfo[]>();
        Mini.WriteLine(YamlTool.ToYaml(DumpCachedTypes()));
    }

    public void SelfTest<T>() => Mini.ThrowIfFalse(LoadTypeCached(typeof(T).ToString()) == typeof(T), "找不到类型[{0}]", typeof(T));

    /// <summary>The types asked for so far, by library.</summary>
    public SortedDictionary<string, List<string>> DumpCachedTypes() => new(types.Values
        .OfType<Type>()
        .GroupBy(static type => type.Assembly.GetName().Name!)
        .ToDictionary(
            static library => library.Key,
            static library => library.Select(static type => type.GetSourceName()).Distinct().ToList().SortByOrdinal()));

    /// <summary>The names that nobody knew.</summary>
    public List<string> DumpNullTypes() =>
        types.Where(static one => one.Value is null).Select(static one => one.Key).ToList().SortByOrdinal();

    /// <summary>The libraries that are searched, and their files.</summary>
    public List<string> DumpAsms()
    {
        lock (assemblies)
            return assemblies.Select(ReflectionHelpers.GetNameAndLoc).ToList().SortByOrdinal();
    }
}
