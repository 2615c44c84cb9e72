/*
 * Checks authored texts by the rules under "texts" in names.yaml, where a file pattern leads to
 * regular expressions for the members of those files. The rules are read first, each <kind> in
 * them becoming a group of that name; then the given keys are gone through in parallel and their
 * texts matched. What such a group catches goes to KnownNames, which reports a name it doesn't
 * find, while a pattern without kinds has to match.
 */
using System.Text.RegularExpressions;

namespace ContentBuild;

/// <summary>
/// Checks the texts that name something in files whose members no class marks, such as rows and scripts. The content itself says
/// which these are.
/// </summary>
internal sealed partial class NameRules(ContentSource source, KnownNames names, Problems problems)
{
    /// <summary>Beside the "Assets" folder; what it holds is told there.</summary>
    public const string File = "names.yaml";

    /// <summary>What names are made of.</summary>
    public const string Letter = @"[\w/·-]";

    /// <param name="Members">One, the names of those in a map, "list/", or several of the same map, whose texts stand one after the other.</param>
    private sealed record Rule(string[] Members, List<Regex> Patterns);

    public void Check(IReadOnlyCollection<string> keys)
    {
        if (source.TextOf(File) is not TextMap map)
            return;
        var files = (map.Find("texts") as TextMap)?.Items ?? [];
        // All keys of the source count here, not just the given ones, so checking a few files
        // doesn't make the other patterns look unused.
        foreach (var (file, _) in files.Where(one => !source.Keys.Any(key => ContentSource.Fits(one.Key.Value, key))))
            problems.Add(file.Place, $"there are no files {file.Value}");
        // The lists are filled now: left lazy, the patterns would be compiled again for each key,
        // and their mistakes reported again.
        var rules = files.Select(one => (Files: one.Key.Value, Rules: Read(one.Value).ToList())).ToList();
        keys.AsParallel().ForAll(key =>
        {
            var fitting = rules.Where(one => ContentSource.Fits(one.Files, key)).SelectMany(one => one.Rules).ToList();
            foreach (var (path, value) in fitting.Count > 0 ? source.TextOf(key)?.Within() ?? [] : [])
                foreach (var rule in fitting)
                    Check(rule, path, value);
        });
    }

    /// <summary>
    /// Patterns without a map of members hold for the texts at every path, which is what "*" fits.
    /// </summary>
    private IEnumerable<Rule> Read(TextValue written) => written is TextMap members
        ? members.Items.Select(item => new Rule(item.Key.Value.Split(' '), Patterns(item.Value)))
        : [new(["*"], Patterns(written))];

    private List<Regex> Patterns(TextValue written) =>
        [.. written.Within().Select(one => one.Value).OfType<TextScalar>().Select(Pattern).OfType<Regex>()];

    /// <summary>"card:&lt;card&gt;" finds whole names between other signs.</summary>
    private Regex? Pattern(TextScalar written)
    {
        foreach (Match kind in Kind().Matches(written.Value))
            if (!names.IsKind(kind.Groups[1].Value))
                problems.Add(written.At(kind.Index), $"no names are called {kind.Groups[1].Value} here");
        try
        {
            // "card:<card>" finds "fire-1" in "card:fire-1, 2": the signs around a name may not be
            // letters of names, so no part of a longer name is taken.
            return new(Kind().Replace(written.Value, $"(?<!{Letter})(?<$1>{Letter}+)(?!{Letter})"), RegexOptions.Multiline | RegexOptions.CultureInvariant);
        }
        catch (ArgumentException e)
        {
            problems.Add(written.Place, e.Message);
            return null;
        }
    }

    private void Check(Rule rule, string path, TextValue value)
    {
        switch (value, rule.Members)
        {
            case (TextScalar text, [var member]) when ContentSource.IsAt(path, member):
                Check(rule, [text], path[(path.LastIndexOf('.') + 1)..]);
                break;
            // A lone "/" leaves an empty member and means the map at the root, whose path is
            // empty.
            case (TextMap map, [[.. var member, '/']]) when ContentSource.IsAt(path, member == "" ? "/" : member):
                foreach (var (name, _) in map.Items)
                    Check(rule, [name], "");
                break;
            // The path plays no part here: a map fits when it has all the members as plain texts,
            // and is passed over otherwise.
            case (TextMap map, [_, _, ..]) when rule.Members.Select(map.Find).OfType<TextScalar>().ToList() is var texts && texts.Count == rule.Members.Length:
                Check(rule, texts, rule.Members[^1]);
                break;
        }
    }

    private void Check(Rule rule, List<TextScalar> texts, string member)
    {
        var whole = string.Join(' ', texts.Select(text => text.Value));
        foreach (var pattern in rule.Patterns)
        {
            if (!pattern.GetGroupNames().Any(names.IsKind) && !pattern.IsMatch(whole))
                problems.Add(texts[0].Place, $"{member}: \"{whole}\" doesn't fit {(Words().Match($"{pattern}") is { Success: true } words ? words.Groups[1] : pattern)}");
            // A group that repeats has several captures, and each is a name to check.
            foreach (Match match in pattern.Matches(whole))
                foreach (var kind in match.Groups.Values.Where(group => names.IsKind(group.Name)))
                    foreach (Capture name in kind.Captures)
                        names.Check(kind.Name, name.Value, At(texts, name.Index), member);
        }
    }

    /// <summary>
    /// Undoes the joining with spaces: in "ab cd", letter 3 is past the 2 of "ab", so 2 + 1 are
    /// taken off and it is letter 0 of "cd".
    /// </summary>
    private static Place At(List<TextScalar> texts, int letter)
    {
        var i = 0;
        for (; letter > texts[i].Value.Length; i++)
            letter -= texts[i].Value.Length + 1;
        return texts[i].At(letter);
    }

    /// <summary>
    /// A regex comment at the start of a pattern, "(?#words)", is shown in the problem instead of
    /// the pattern.
    /// </summary>
    [GeneratedRegex(@"^\(\?#([^)]+)\)")]
    private static partial Regex Words();

    /// <summary>
    /// Leaves out "(?&lt;name&gt;", a group written by hand, which is still checked if its name is
    /// a kind.
    /// </summary>
    [GeneratedRegex(@"(?<!\(\?)<(\w+)>")]
    private static partial Regex Kind();
}
