namespace KXFrameWork.SPojo;

/// <summary>What an object holds: its values, which of them changed, and what the other side was last told of them.</summary>
internal abstract class AttributeStore
{
    public abstract int Count { get; }

    /// <summary>The value of an attribute; null is no value.</summary>
    public abstract object? this[in Attr attr] { get; set; }

    public abstract void Clear();

    public abstract bool AnyChanged { get; }
    public abstract bool IsChanged(in Attr attr);
    public abstract void SetChanged(in Attr attr, bool changed);
    public abstract void ClearChanged();
    public abstract void AddChanged(List<Attr> attrs);

    /// <summary>The id of an object, or a copy of a list. Other values are always sent.</summary>
    public abstract object? GetLastSubmitted(in Attr attr);

    public abstract void SaveLastSubmitted(in Attr attr, object? value);
    public abstract void ClearLastSubmitted();

    /// <summary>The attributes that have a value. Only that of the one in hand may be written meanwhile.</summary>
    public abstract StoredAttrs GetEnumerator();
}
