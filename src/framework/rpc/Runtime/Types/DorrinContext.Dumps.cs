using KXFrameWork.DTO.Tolvar;

namespace KXFrameWork.Common;

// What developers look at when a type isn't found.
public sealed partial class DorrinContext
{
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
