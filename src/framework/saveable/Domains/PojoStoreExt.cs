using System.Diagnostics.CodeAnalysis;

namespace KXFrameWork.SPojo;

public static class PojoStoreExt
{
    /// <summary>For a domain that may have no store.</summary>
    public static bool SafeTryGet(this PojoStore? store, Type type, int id, [NotNullWhen(true)] out Saveable? ret)
    {
        ret = null;
        return store is not null && store.TryGet(type, id, out ret);
    }
}
