using System.Collections;

namespace KXFrameWork.SPojo;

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
