namespace ContentBuild;

/// <summary>
/// What a file writes for something, above what the templates embedded in it wrote for the same. Paths in it start from
/// <paramref name="Root"/>, the object that the file stands for here.
/// </summary>
internal sealed record Layer(TextValue Text, Part Root, Layer? Below = null)
{
    /// <summary>Where it begins, with its name if it has one.</summary>
    public Place Place { get; init; } = Text.Place;

    /// <summary>The members of a record: each from the uppermost layer that has it, on top of those further down.</summary>
    public Dictionary<string, Layer> Members(string? main)
    {
        // Another class begins anew.
        var members = Below is null || Text is TextMap own && own.Find("class") is TextScalar name && name.Value != ((Below.Text as TextMap)?.Find("class") as TextScalar)?.Value
            ? [] : Below.Members(main);
        if (Text is TextMap map)
        {
            foreach (var (key, value) in map.Items)
                members[key.Value] = new(value, Root, members.GetValueOrDefault(key.Value)) { Place = key.Place };
        }
        else if (main is not null && Text is not TextScalar { IsNothing: true })
        {
            members[main] = new(Text, Root, members.GetValueOrDefault(main));
        }
        return members;
    }
}
