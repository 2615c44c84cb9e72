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
            var folder = key[..(key.LastIndexOf('/') + 1)];
            foreach (var (asset, text) in kinds[Path.GetFileName(key)](source, problems).Read(folder, map))
            {
                if (!source.Add(asset, text))
                    problems.Add(text.Place, $"{asset} is also a file");
            }
        }
    }

    /// <summary>The keys of the assets with their texts.</summary>
    protected abstract IEnumerable<(string Key, TextValue Text)> Read(string folder, TextMap sheet);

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
