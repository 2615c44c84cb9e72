using System.Reflection;

namespace KXFrameWork.Common;

// What developers look at when a type isn't found.
public sealed partial class DorrinContext
{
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
