namespace KXFrameWork.SPojo;

public abstract partial class Saveable
{
    /// <summary>Makes the object empty, without an id. It can be filled again.</summary>
    public void ClearToNew()
    {
        Attributes.Clear();
        Attributes.ClearChanged();
        Attributes.ClearSubmitted();
        saveName = null;
    }

    public void Dispose()
    {
        if (disposed)
            return;
        disposed = true;
        if (attributes is not null)
        {
            ClearToNew();
            Types.Lives.Sub(IsNoPersistent);
        }
        GC.SuppressFinalize(this);
    }

    /// <summary>Disposes this object and all that it leads to, and empties the domain.</summary>
    public void Reset()
    {
        if (KXRuntimeOptions.Has("No_RuntimeDataDispose"))
        {
            Mini.Warn("RuntimeDataDispose被禁用");
            return;
        }
        var family = FetchAllSaveables(ignoreNoPersistent: false);
        foreach (var one in family)
            one.Dispose();
        Domain.Reset();
        logger.Info("SPojo被全部销毁：SPojo[{0}]", family.Count);
    }
}
