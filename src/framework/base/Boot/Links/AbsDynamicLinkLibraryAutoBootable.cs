namespace KXFrameWork.Common;

/// <summary>A link class that shows up as a boot step of its own.</summary>
public abstract class AbsDynamicLinkLibraryAutoBootable<T> : AbsDynamicLinkLibrary<T>
    where T : AbsDynamicLinkLibraryAutoBootable<T>
{
    /// <param name="bootAction">The <c>Link</c> that asks: when the step runs, nothing is left to do.</param>
    protected static bool Linked(string name, Action bootAction)
    {
        if (Linked(name))
            return true;
        OrderedManualBootLoader.Add<T>(16, name, bootAction);
        return false;
    }
}
