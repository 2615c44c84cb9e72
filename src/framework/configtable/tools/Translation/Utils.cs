/*
 * Splits the definition of a finder into name and argument, and tidies texts and rows of cells.
 * The methods keep no state.
 */
using System.Text.RegularExpressions;

namespace KXFrameWork.ConfigTable.Editor.Trans.Impl;

public static partial class Utils
{
    /// <summary>"Default|0,2" is the finder "Default" with the argument "|0,2".</summary>
    public static void ProcessTextFinderDefXML(string? xml, out string? finder, out string? arg)
    {
        (finder, arg) = (null, null);
        // A blank or unfitting definition leaves both null, while a name alone gives an empty
        // argument.
        if (xml.Visible() && FinderDefinition.Match(xml) is { Success: true } match)
            (finder, arg) = (match.Groups[1].Value, match.Groups[2].Value);
    }

    /// <summary>Trimmed, each once, without the blank ones.</summary>
    public static string[] UniformG(IEnumerable<string> texts) => [.. texts.Select(static text => text.Trim()).Where(static text => text != "").Distinct()];

    public static void RemoveEmptyEnds(List<string> row)
    {
        // Cuts only from the end, so the columns keep their places: "", "a", " " becomes "", "a".
        while (row is [.., var last] && last.InVisible())
            row.RemoveAt(row.Count - 1);
    }

    [GeneratedRegex(@"^([\w_]+)(.*)$", RegexOptions.IgnoreCase)]
    private static partial Regex FinderDefinition { get; }
}
