namespace KXFrameWork.Common;

/// <summary>
/// The link class of a library. Its static <c>Link</c> links the libraries that this one needs, binds its services and
/// adds its boot steps; it runs nothing yet. Programs link on one thread, before they boot.
/// </summary>
public abstract class AbsDynamicLinkLibrary<T> where T : AbsDynamicLinkLibrary<T>
{
    private static bool linked;

    /// <summary>What <c>Link</c> asks first: when it is true there is nothing left to do.</summary>
    protected static bool Linked(string name) => DynamicLinker.Linked(ref linked, name);
}
