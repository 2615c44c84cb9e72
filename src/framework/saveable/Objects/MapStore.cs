namespace KXFrameWork.SPojo;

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
