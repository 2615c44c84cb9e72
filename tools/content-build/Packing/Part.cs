namespace ContentBuild;

/// <summary>An object of a template or scene while its layers are put together.</summary>
internal sealed class Part(string name, Part? parent, Place place)
{
    public string Name { get; } = name;
    public Part? Parent { get; } = parent;
    public Place Place { get; } = place;
    public int Depth { get; } = parent?.Depth + 1 ?? 0;
    public List<Part> Children { get; } = [];
    public List<PartComponent> Components { get; } = [];

    /// <summary>Place, size, tag and the like, by their words.</summary>
    public Dictionary<string, TextValue> Words { get; } = [];

    /// <summary>Its place in the packed file.</summary>
    public int Index { get; set; }

    public PartComponent? Get(Type type) => Components.Find(component => type.IsAssignableFrom(component.Type));

    public Part? Child(string name) => Children.Find(child => child.Name == name);

    /// <summary>Everything below, the nearest first.</summary>
    public IEnumerable<Part> Below()
    {
        var next = new Queue<Part>(Children);
        while (next.TryDequeue(out var part))
        {
            yield return part;
            part.Children.ForEach(next.Enqueue);
        }
    }

    /// <summary>
    /// The object that a path means here: "." is this one; a name is looked for below this object, then below each one
    /// above it, up to <paramref name="root"/>.
    /// </summary>
    public Part? Resolve(string path, Part root)
    {
        if (path == ".")
            return this;
        var names = path.Split('/');
        for (var at = this; at is not null; at = at == root ? null : at.Parent)
        {
            if (names.Aggregate((Part?)at, (part, name) => part?.Child(name)) is { } found)
                return found;
        }
        return path == root.Name ? root : null;
    }

    /// <summary>The names from below <paramref name="root"/> down to this one; empty for the root itself.</summary>
    public string PathFrom(Part root) =>
        this == root || Parent is null ? "" : Parent == root ? Name : $"{Parent.PathFrom(root)}/{Name}";

    /// <summary>Begins a message about this object in the file that <paramref name="root"/> stands for.</summary>
    public string Prefix(Part root) => PathFrom(root) is { Length: > 0 } path ? $"{path}: " : "";
}

/// <summary>A component of a <see cref="Part"/>.</summary>
internal sealed class PartComponent(Type type, Layer members)
{
    public Type Type { get; } = type;
    public Layer Members { get; set; } = members;

    /// <summary>Its place among all components of the packed file.</summary>
    public int Index { get; set; }
}

/// <summary>
/// What a file writes for something, above what the templates embedded in it wrote for the same. Paths in it start from
/// <paramref name="Root"/>, the object that the file stands for here.
/// </summary>
internal sealed record Layer(TextValue Text, Part Root, Layer? Below = null)
{
    /// <summary>Where it begins, with its name if it has one.</summary>
    public Place Place { get; init; } = Text.Place;

    /// <summary>
    /// The members of a record, each from the uppermost layer that has it, on top of those further down.
    /// <paramref name="read"/> tells what one layer's text sets.
    /// </summary>
    public Dictionary<string, Layer> Members(Func<TextValue, IEnumerable<KeyValuePair<TextScalar, TextValue>>> read)
    {
        // Another class begins anew.
        var members = Below is null || ClassName is { } own && own != Below.ClassName ? [] : Below.Members(read);
        foreach (var (name, value) in read(Text))
            members[name.Value] = new(value, Root, members.GetValueOrDefault(name.Value)) { Place = name.Place };
        return members;
    }

    private string? ClassName => ((Text as TextMap)?.Find("class") as TextScalar)?.Value;
}
