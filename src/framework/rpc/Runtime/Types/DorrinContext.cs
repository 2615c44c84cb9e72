using System.Collections.Concurrent;
using System.Reflection;

namespace KXFrameWork.Common;

/// <summary>
/// The types that one dispatch context knows by name. Names are those that <see cref="Type.ToString"/> writes, without
/// libraries. An answer is kept, also that there is no such type, so libraries come first.
/// </summary>
public sealed partial class DorrinContext : IDorrin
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
}
