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
