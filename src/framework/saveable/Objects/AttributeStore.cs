using System.Collections;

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

/// <summary>Attributes of any name.</summary>
internal sealed class MapStore(AttrTypeTable types) : AttributeStore
{
    private readonly Dictionary<string, object> values = new(StringComparer.Ordinal);
    private HashSet<string>? changed;
    private Dictionary<string, object>? submitted;

    public Dictionary<string, object> Values => values;

    public override int Count => values.Count;

    public override object? this[in Attr attr]
    {
        get => values.GetValueOrDefault(attr.Name);
        set => Set(values, attr.Name, value);
    }

    public override void Clear() => values.Clear();

    public override bool AnyChanged => changed is { Count: > 0 };
    public override bool IsChanged(in Attr attr) => changed?.Contains(attr.Name) ?? false;

    public override void SetChanged(in Attr attr, bool isChanged)
    {
        if (isChanged)
            (changed ??= new(StringComparer.Ordinal)).Add(attr.Name);
        else
            changed?.Remove(attr.Name);
    }

    public override void ClearChanged() => changed = null;

    public override void AddChanged(List<Attr> attrs)
    {
        foreach (var name in changed ?? [])
            attrs.Add(new(name, types[name] ?? types.Free));
    }

    public override object? GetLastSubmitted(in Attr attr) => submitted?.GetValueOrDefault(attr.Name);

    public override void SaveLastSubmitted(in Attr attr, object? value)
    {
        if (value is not null || submitted is not null)
            Set(submitted ??= new(StringComparer.Ordinal), attr.Name, value);
    }

    public override void ClearLastSubmitted() => submitted = null;

    public override StoredAttrs GetEnumerator() => new(types, values);

    private static void Set(Dictionary<string, object> map, string name, object? value)
    {
        if (value is null)
            map.Remove(name);
        else
            map[name] = value;
    }
}

/// <summary>A slot for each attribute that the class declares, and no others.</summary>
internal sealed class SlotStore(AttrTypeTable types) : AttributeStore
{
    private readonly object?[] values = new object?[types.Count];
    private BitArray? changed;
    private object?[]? submitted;

    public object?[] Values => values;

    public override int Count => values.Count(static one => one is not null);

    public override object? this[in Attr attr]
    {
        get => values[attr.Index];
        set => values[attr.Index] = value;
    }

    public override void Clear() => Array.Clear(values);

    public override bool AnyChanged => changed?.HasAnySet() ?? false;

    public override bool IsChanged(in Attr attr) => changed?[attr.Index] ?? false;

    public override void SetChanged(in Attr attr, bool isChanged)
    {
        if (isChanged || changed is not null)
            (changed ??= new(values.Length))[attr.Index] = isChanged;
    }

    public override void ClearChanged() => changed?.SetAll(false);

    public override void AddChanged(List<Attr> attrs)
    {
        for (var i = 0; i < values.Length; i++)
            if (changed?[i] ?? false)
                attrs.Add(new(types[i].AttrName, types[i]));
    }

    public override object? GetLastSubmitted(in Attr attr) => submitted?[attr.Index];

    public override void SaveLastSubmitted(in Attr attr, object? value)
    {
        if (value is not null || submitted is not null)
            (submitted ??= new object?[values.Length])[attr.Index] = value;
    }

    public override void ClearLastSubmitted() => submitted = null;

    public override StoredAttrs GetEnumerator() => new(types, values);
}
