using System.Globalization;
using Engine;

namespace ContentBuild;

/// <summary>Puts the objects of a template or scene together from its text and the templates embedded in it.</summary>
internal sealed class PartBuilder(ContentSource source, ClassLibrary classes, Problems problems)
{
    private const int MostRepeats = 10_000;

    /// <summary>The root of a template; for a scene an object without a name that holds the roots.</summary>
    public Part? Build(string key)
    {
        if (source.TextOf(key) is not { } text)
            return null;
        var isScene = key.EndsWith(Scene.Extension, StringComparison.Ordinal);
        var root = new Part(isScene ? "" : Path.GetFileNameWithoutExtension(key), null, text.Place);
        Fill(root, text, root, [key]);
        if (isScene && (root.Components.Count > 0 || root.Words.Count > 0))
            problems.Add(text.Place, "a scene holds objects only: each begins with a slash, \"/Player: …\"");
        return root;
    }

    /// <summary>Adds what a text says to an object. <paramref name="root"/> stands for the file of the text, <paramref name="within"/> are the files that embed it.</summary>
    private void Fill(Part part, TextValue text, Part root, IReadOnlyList<string> within)
    {
        if (text is TextScalar { IsNothing: true })
            return;
        if (text is not TextMap map)
        {
            problems.Add(text.Place, $"{part.Prefix(root)}an object is written as a map of its words, components and children");
            return;
        }
        if (map.Find("use") is { } use)
            Embed(part, use, within);
        Placement.Merge(part.Words, map);
        foreach (var (name, value) in map.Items)
        {
            if (name.Value is "use" or "repeat" || Placement.Words.Contains(name.Value))
                continue;
            if (name.Value.StartsWith('/'))
                AddChildren(part, name, value, root, within);
            else if (name.Value.Length > 0 && char.IsUpper(name.Value[0]) || name.Value.Contains('.', StringComparison.Ordinal))
                AddComponent(part, name, value, root);
            else
                problems.Add(name.Place, $"{part.Prefix(root)}{name.Value} is no word for an object{Hint.For(name.Value, [.. Placement.Words, "use", "repeat"])}");
        }
    }

    private void Embed(Part part, TextValue use, IReadOnlyList<string> within)
    {
        if (use is not TextScalar { IsNothing: false } name)
        {
            problems.Add(use.Place, "use takes the key of a template");
            return;
        }
        var key = ContentSource.FullKey(name.Value);
        if (within.Contains(key))
            problems.Add(use.Place, $"{key} would embed itself: {string.Join(" > ", within)}");
        else if (!source.Has(key) || ContentSource.KindOf(key) != EntryKind.Template)
            problems.Add(use.Place, $"there is no template {key}{source.HintFor(key)}");
        else if (source.TextOf(key) is { } text)
            Fill(part, text, part, [.. within, key]);
    }

    private void AddChildren(Part part, TextScalar key, TextValue value, Part root, IReadOnlyList<string> within)
    {
        var name = key.Value[1..];
        if (name is "" or "." || name.Contains('/', StringComparison.Ordinal))
        {
            problems.Add(key.Place, $"\"{name}\" can't be the name of an object");
            return;
        }
        var times = (value as TextMap)?.Find("repeat");
        if (times is null)
        {
            Fill(Child(name), value, root, within);
            return;
        }
        if (times is not TextScalar { Value: var number } || !int.TryParse(number, CultureInfo.InvariantCulture, out var count) || count is < 0 or > MostRepeats)
        {
            problems.Add(times.Place, $"repeat takes a number up to {MostRepeats}");
            return;
        }
        for (var i = 1; i <= count; i++)
            Fill(Child($"{name}{i}"), value, root, within);

        Part Child(string name)
        {
            if (part.Child(name) is { } known)
                return known;
            var child = new Part(name, part, key.Place);
            part.Children.Add(child);
            return child;
        }
    }

    private void AddComponent(Part part, TextScalar name, TextValue value, Part root)
    {
        if (classes.Find(name.Value, typeof(Component), out var problem) is not { } type)
        {
            problems.Add(name.Place, $"{part.Prefix(root)}{problem}");
            return;
        }
        var known = part.Components.Find(component => component.Type == type);
        var members = new Layer(value is TextScalar { IsNothing: true } ? new TextMap(name.Place, []) : value, root, known?.Members) { Place = name.Place };
        if (known is null)
            part.Components.Add(new(type, members));
        else
            known.Members = members;
    }
}
