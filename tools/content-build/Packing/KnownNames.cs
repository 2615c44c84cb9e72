/*
 * Checks that a member marked with NamedInAttribute holds a name that exists. The attribute gives
 * a pattern for files and maybe a member: the names are the values of that member in those files,
 * or else the file names without extension. Empty texts are passed over.
 */
using System.Collections.Concurrent;
using System.IO.Enumeration;
using System.Reflection;
using Engine;

namespace ContentBuild;

/// <summary>Checks texts that name what other files tell: see <see cref="NamedInAttribute"/>.</summary>
internal sealed class KnownNames(ContentSource source, Problems problems)
{
    /// <summary>
    /// Each place is kept once read, a null too, so the files aren't searched again for the next
    /// text that names something there.
    /// </summary>
    private readonly ConcurrentDictionary<(string Files, string? Member), HashSet<string>?> known = [];

    public void Check(AuthoredMember member, Layer written, Spot spot)
    {
        if (member.Member.GetCustomAttribute<NamedInAttribute>() is not { } where || written.Text is not TextScalar { Value: { Length: > 0 } name } text)
            return;
        if (known.GetOrAdd((where.Files, where.Member), Read) is { } names && !names.Contains(name))
            problems.Add(text.Place, $"{spot.From(written.Root)}: there is no {name} in {where.Files}{Hint.For(name, names)}");
    }

    /// <summary>Null where there are no such files.</summary>
    private HashSet<string>? Read((string Files, string? Member) where)
    {
        var files = source.Keys.Where(key => FileSystemName.MatchesSimpleExpression(where.Files, key, ignoreCase: false)).ToList();
        if (files.Count == 0)
            return null;
        return [.. where.Member is null ? files.Select(key => Path.GetFileNameWithoutExtension(key)) : files.SelectMany(key => Values(source.TextOf(key), where.Member))];
    }

    /// <summary>
    /// Finds the member at any depth, but doesn't look for it again inside its own value: there,
    /// only plain texts and those in lists count.
    /// </summary>
    private static IEnumerable<string> Values(TextValue? text, string member) => text switch
    {
        TextMap map => map.Items.SelectMany(item => item.Key.Value == member ? Texts(item.Value) : Values(item.Value, member)),
        TextList list => list.Items.SelectMany(item => Values(item, member)),
        _ => [],
    };

    private static IEnumerable<string> Texts(TextValue value) => value switch
    {
        TextScalar scalar => [scalar.Value],
        TextList list => list.Items.SelectMany(Texts),
        _ => [],
    };
}
