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

    /// <param name="Members">One, "*" for every text, or several of the same map, whose texts stand one after the other.</param>
    private sealed record Rule(string[] Members, List<Regex> Patterns);

    public void Check(IReadOnlyCollection<string> keys)
    {
        if (source.TextOf(File) is not TextMap map)
            return;
        var rules = (map.Find("texts") as TextMap)?.Items.Select(files => (Files: files.Key.Value, Rules: Read(files.Value).ToList())).ToList() ?? [];
        keys.AsParallel().ForAll(key =>
        {
            foreach (var rule in rules.Where(one => ContentSource.Fits(one.Files, key)).SelectMany(one => one.Rules))
                foreach (var (path, value) in source.TextOf(key)?.Within() ?? [])
                    Check(rule, path, value);
        });
    }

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
        var texts = rule.Members.Length > 1 && value is TextMap map ? rule.Members.Select(map.Find).OfType<TextScalar>().ToList()
            : value is TextScalar text && ContentSource.IsAt(path, rule.Members[0]) ? [text]
            : [];
        if (texts.Count != rule.Members.Length)
            return;
        var whole = string.Join(' ', texts.Select(text => text.Value));
        foreach (var pattern in rule.Patterns)
            foreach (Match match in pattern.Matches(whole))
                foreach (var group in match.Groups.Values.Where(group => names.IsKind(group.Name)))
                    foreach (Capture name in group.Captures)
                        names.Check(group.Name, name.Value, At(texts, name.Index), rule.Members[^1] is "*" ? Path.GetFileName(value.Place.File) : rule.Members[^1]);
    }

    private static Place At(List<TextScalar> texts, int letter)
    {
        var i = 0;
        for (; letter > texts[i].Value.Length; i++)
            letter -= texts[i].Value.Length + 1;
        return texts[i].At(letter);
    }

    [GeneratedRegex(@"(?<!\(\?)<(\w+)>")]
    private static partial Regex Kind();
}
