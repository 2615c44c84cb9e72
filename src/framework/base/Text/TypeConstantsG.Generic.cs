namespace MLib;

/// <summary>As <see cref="TypeConstantsG"/>, for any element type.</summary>
public static class TypeConstantsG<T>
{
    public static readonly T[] EmptyArray = [];
    public static readonly List<T> EmptyList = [];
    public static readonly HashSet<T> EmptyHashSet = [];
}
