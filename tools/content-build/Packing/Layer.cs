namespace ContentBuild;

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
