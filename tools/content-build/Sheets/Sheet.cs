using System.Globalization;

namespace ContentBuild;

/// <summary>
/// A file that describes many small assets of one kind, each in a few words. They are packed as if each had a file of its
/// own: what a sheet gives is the text that would stand there.
/// </summary>
internal abstract class Sheet(ContentSource source, Problems problems)
{
    private static readonly Dictionary<string, Func<ContentSource, Problems, Sheet>> kinds = new()
    {
        ["aliases.yaml"] = static (source, problems) => new AliasSheet(source, problems),
        ["effects.yaml"] = static (source, problems) => new EffectSheet(source, problems),
        ["timelines.yaml"] = static (source, problems) => new TimelineSheet(source, problems),
    };

    protected ContentSource Source { get; } = source;

    public static bool IsSheet(string key) => kinds.ContainsKey(Path.GetFileName(key));

    /// <summary>Adds what all sheets describe to their source.</summary>
    public static void ReadAll(ContentSource source, Problems problems)
    {
        foreach (var key in source.Keys.Where(IsSheet).Order(StringComparer.Ordinal).ToList())
        {
            if (source.TextOf(key) is not TextMap map)
                continue;
            kinds[Path.GetFileName(key)](source, problems).Read(key[..(key.LastIndexOf('/') + 1)], map);
        }
    }

    protected abstract void Read(string folder, TextMap sheet);

    protected void Add(string key, TextValue text)
    {
        if (!Source.Add(key, text))
            Wrong(text.Place, $"{key} is also a file");
    }

    protected void Wrong(Place place, string text) => problems.Add(place, text);

    protected static TextMap Map(Place place, params IEnumerable<(string Name, TextValue? Value)> items) =>
        new(place, [.. items.Where(item => item.Value is not null).Select(item => KeyValuePair.Create(new TextScalar(place, item.Name), item.Value!))]);

    protected static TextList List(Place place, params IEnumerable<TextValue> items) => new(place, [.. items]);

    protected static TextScalar Text(Place place, string text) => new(place, text);

    protected static TextScalar Number(Place place, double number) => new(place, Math.Round(number, 4).ToString(CultureInfo.InvariantCulture));

    protected static TextList Numbers(Place place, params ReadOnlySpan<double> numbers) =>
        new(place, [.. numbers.ToArray().Select(number => Number(place, number))]);

    protected static bool TryNumber(string text, out double number) => double.TryParse(text, NumberStyles.Float, CultureInfo.InvariantCulture, out number);
}

/// <summary>Files of its folder that are the same as others, each with the key of the one that is there.</summary>
internal sealed class AliasSheet(ContentSource source, Problems problems) : Sheet(source, problems)
{
    protected override void Read(string folder, TextMap sheet)
    {
        foreach (var (name, value) in sheet.Items)
        {
            var file = ContentSource.FullKey((value as TextScalar)?.Value ?? "");
            if (!Source.Has(file) || ContentSource.KindOf(file) != Engine.EntryKind.File)
                Wrong(value.Place, $"there is no {file}{Source.HintFor(file)}");
            else if (!Source.Add(folder + name.Value, file))
                Wrong(name.Place, $"{folder}{name.Value} is also a file");
        }
    }
}
