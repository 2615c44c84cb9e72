namespace KXFrameWork.SPojo;

/// <summary>Goes through the attributes of an object that have a value.</summary>
internal struct StoredAttrs
{
    private readonly AttrTypeTable types;
    private readonly object?[]? slots;
    private Dictionary<string, object>.Enumerator entries;
    private int index = -1;

    public StoredAttrs(AttrTypeTable types, object?[] slots) => (this.types, this.slots) = (types, slots);

    public StoredAttrs(AttrTypeTable types, Dictionary<string, object> entries) =>
        (this.types, this.entries) = (types, entries.GetEnumerator());

    public readonly (Attr Attr, object Value) Current
    {
        get
        {
            if (slots is not null)
                return (new(types[index].AttrName, types[index]), slots[index]!);
            var (name, value) = entries.Current;
            return (new(name, types[name] ?? types.Free), value);
        }
    }

    public bool MoveNext()
    {
        if (slots is null)
            return entries.MoveNext();
        while (++index < slots.Length)
            if (slots[index] is not null)
                return true;
        return false;
    }
}
