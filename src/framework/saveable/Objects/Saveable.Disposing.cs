namespace KXFrameWork.SPojo;

public abstract partial class Saveable
{
    /// <summary>Makes the object empty, without an id. It can be filled again.</summary>
    public void ClearToNew()
    {
        var lists = 0;
        ClearToNew(ref lists);
    }

    /// <param name="listCount">Grows by the lists that the object had.</param>
    /// <inheritdoc cref="ClearToNew()"/>
    public void ClearToNew(ref int listCount)
    {
        foreach (var (_, value) in Attributes)
            if (value is ISList)
                listCount++;
        Attributes.Clear();
        Attributes.ClearChanged();
        Attributes.ClearLastSubmitted();
        saveName = null;
    }

    public void Dispose()
    {
        var (pojos, lists) = (0, 0);
        Dispose(deep: false, ref pojos, ref lists);
        GC.SuppressFinalize(this);
    }

    /// <param name="deep">With all that it leads to.</param>
    /// <param name="saveableCount">Grows by the objects that were disposed.</param>
    /// <param name="listCount">Grows by the lists that they had.</param>
    public void Dispose(bool deep, ref int saveableCount, ref int listCount)
    {
        if (disposed)
            return;
        if (deep)
        {
            foreach (var one in FetchAllSaveables(ignoreNoPersistent: false))
                one.Dispose(deep: false, ref saveableCount, ref listCount);
            return;
        }
        disposed = true;
        saveableCount++;
        if (attributes is null)
            return;
        ClearToNew(ref listCount);
        Types.Lives.SubInstance(IsNoPersistent);
    }

    /// <summary>Disposes this object and all that it leads to, and empties the domain.</summary>
    public void Reset()
    {
        if (KXRuntimeOptions.Has("No_RuntimeDataDispose"))
        {
            Mini.Warn("RuntimeDataDispose被禁用");
            return;
        }
        Mini.Warn("RuntimeDataDisposeWholeFamily");
        Facade.DisposeWholeFamily(this);
    }
}
