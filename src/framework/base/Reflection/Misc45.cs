using MLib.Files;

namespace KXFrameWork.Common;

public static class Misc45
{
    /// <summary>Puts the types in the order in which people look for them.</summary>
    public static List<Type> SortPretty(List<Type> types)
    {
        Type[] sorted = [.. types.OrderBy(static one => one.GetNameForSortG(), StringComparer.Ordinal)];
        return types.ClearG().AddRangeG(sorted);
    }

    /// <summary>The paths of all files below a folder, found while they are asked for.</summary>
    public static IEnumerable<string> EnumAllFiles(string? folder) =>
        folder.ExistsAsFolder() ? new DirectoryInfo(folder).Files("*", SearchOption.AllDirectories).Select(static one => one.FullName) : [];

    /// <summary>For tests of type names: a type in another one.</summary>
    public sealed class DummyInner;
}
