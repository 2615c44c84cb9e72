namespace KXFrameWork.SPojo;

public static class VectorEx
{
    /// <summary>A vector, rotation or colour as it stands in saved data.</summary>
    public static string SaveAsSPojoMember<T>(this T v) where T : unmanaged => SPojoConfig.UserTypeConverters[typeof(T)].SaveSimple(v);
}
