namespace KXFrameWork.Common;

public static class TypeStr<T>
{
    /// <summary>The type's full name, without the assemblies of type arguments: other processes read it.</summary>
    public static readonly string I = typeof(T).ToString();
}
