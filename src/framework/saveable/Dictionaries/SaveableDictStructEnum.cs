namespace KXFrameWork.SPojo;

/// <summary>The entries of a dictionary. Nothing is allocated for a loop.</summary>
public struct SaveableDictStructEnum<T>
{
    private readonly AbstractSaveableDictionary<T> entries;
    private StoredAttrs attrs;

    internal SaveableDictStructEnum(AbstractSaveableDictionary<T> entries)
    {
        this.entries = entries;
        attrs = entries.Attributes.GetEnumerator();
    }

    public readonly KeyValuePair<string, T> Current =>
        new(attrs.Current.Attr.Name, entries.LoadFromStored(attrs.Current.Value));

    public readonly SaveableDictStructEnum<T> GetEnumerator() => this;

    /// <summary>The rest of the entries. It goes on from where it was.</summary>
    public readonly List<KeyValuePair<string, T>> ToListDevOnly()
    {
        var rest = new List<KeyValuePair<string, T>>();
        foreach (var one in this)
            rest.Add(one);
        return rest;
    }

    public bool MoveNext()
    {
        while (attrs.MoveNext())
            if (!Saveable.IsInnerProp(attrs.Current.Attr.Name))
                return true;
        return false;
    }
}
