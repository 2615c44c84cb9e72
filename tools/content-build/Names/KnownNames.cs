using System.Collections.Concurrent;
using System.Reflection;
using System.Text.RegularExpressions;
using Engine;

namespace ContentBuild;

/// <summary>
/// What there is, by where it is told; names.yaml in the content says how such places are written, and gives them names of their own.
/// </summary>
internal sealed class KnownNames(ContentSource source, ClassLibrary classes, Problems problems)
{
    private readonly ConcurrentDictionary<string, Lazy<HashSet<string>?>> known = [];
    private readonly Dictionary<string, List<TextScalar>> kinds = ((source.TextOf(NameRules.File) as TextMap)?.Find("names") as TextMap)?.Items
        .ToDictionary(kind => kind.Key.Value, kind => kind.Value.Within().Select(one => one.Value).OfType<TextScalar>().ToList()) ?? [];

    /// <summary>Checks a member that says by <see cref="NamedInAttribute"/> what it names.</summary>
    public void Check(AuthoredMember member, Layer written, Spot spot)
    {
        if (member.Member.GetCustomAttribute<NamedInAttribute>() is { } where && written.Text is TextScalar { Value.Length: > 0 } text)
            Check(where.Member is null ? where.Files : $"{where.Files} {where.Member}", ContentSource.FullKey(text.Value), text.Place, spot.From(written.Root));
    }

    public void Check(string where, string name, Place place, string member)
    {
        if (known.GetOrAdd(where, _ => new(() => Find(where))).Value is not { } names || names.Contains(name))
            return;
        var (who, what) = (member == "" ? "" : $"{member}: ", IsKind(where) ? $"{where} {name}" : name);
        var files = string.Join(", ", Places(where).Select(told => told.Value.Split(' ')[0]).Distinct());
        problems.Add(place, $"{who}there is no {what} in {files}{Hint.For(name, names)}");
    }

    public bool IsKind(string name) => kinds.ContainsKey(name);

    /// <summary>Null where there are no such files: then every name passes.</summary>
    private HashSet<string>? Find(string where)
    {
        var found = new List<IEnumerable<string>>();
        foreach (var place in Places(where))
        {
            if (Read(place.Value.Split(' ')) is { } some && (some.Any() || !IsKind(where)))
                found.Add(some);
            else if (IsKind(where))
                problems.Add(place.Place, $"there is nothing at {place.Value}");
        }
        return found.Count > 0 ? [.. found.SelectMany(names => names)] : null;
    }

    private List<TextScalar> Places(string where) => kinds.GetValueOrDefault(where) ?? [new(new(), where)];

    private IEnumerable<string>? Read(string[] place)
    {
        if (place[0].EndsWith(".dll", StringComparison.Ordinal))
        {
            return place is [_, [.. var type, '.']] ? classes.NamesIn(place[0], type)
                : classes.NamesIn(place[0]) is { } texts ? Formed(texts, place, 1) : null;
        }
        var files = source.Keys.Where(key => ContentSource.Fits(place[0], key)).ToList();
        return files.Count == 0 ? null
            : place.Length == 1 ? files.Select(key => Path.ChangeExtension(LastStar(place[0], key), null))
            : Formed(files.Select(source.TextOf).OfType<TextValue>().SelectMany(text => Values(text, place[1])), place, 2);
    }

    /// <summary>The texts of a member, or with a slash behind it the names of what is in there.</summary>
    private static IEnumerable<string> Values(TextValue text, string member)
    {
        return member switch
        {
            "/" => At(member).OfType<TextMap>().SelectMany(Names),
            [.. var map, '/'] => At(map).OfType<TextMap>().SelectMany(Names),
            _ => At(member).OfType<TextScalar>().SelectMany(one => one.Value.Split([',', '\n'], StringSplitOptions.TrimEntries)),
        };

        IEnumerable<TextValue> At(string member) => text.Within().Where(one => ContentSource.IsAt(one.Path, member)).Select(one => one.Value);

        static IEnumerable<string> Names(TextMap map) => map.Items.Select(item => item.Key.Value);
    }

    /// <summary>The last part of a place may say what the texts have in them that count, with a star for the name.</summary>
    private static IEnumerable<string> Formed(IEnumerable<string> texts, string[] place, int parts)
    {
        if (place.Length == parts)
            return texts;
        var form = new Regex($"{Regex.Escape(string.Join(' ', place[parts..])).Replace("\\*", $"({NameRules.Letter}+)")}");
        return texts.SelectMany(text => form.Matches(text)).Select(match => match.Groups[1].Value);
    }

    private static string LastStar(string pattern, string key) =>
        Regex.Match(key, $"^(?:.*/)??{string.Join("(?:.*)", pattern.Split('*').SkipLast(1).Select(Regex.Escape))}(.*){Regex.Escape(pattern.Split('*')[^1])}$").Groups[1].Value;
}
