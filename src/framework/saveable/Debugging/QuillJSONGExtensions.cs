using System.Collections;
using System.Diagnostics;
using System.Text;
using System.Text.RegularExpressions;

namespace KXFrameWork.Common.Inner;

/// <summary>Saved data as text for people.</summary>
internal static partial class QuillJSONGExtensions
{
    // Also where the platform has other line ends: the last touches look for these.
    private const string NewLine = "\r\n";

    // Shorter texts fit on a line.
    private const int LongText = 150;

    /// <summary>The time that went into <see cref="arrayListFromJsonG"/>.</summary>
    public static Stopwatch ArrayListFromJsonExeTimer { get; } = new();

    public static string? toJsonG(this IDictionary map, bool sort) => QuillJSONG.jsonEncode(map, sort);
    public static string? toJsonG(this IList list) => QuillJSONG.jsonEncode(list, sort: true);

    /// <summary>Null when the text is no object.</summary>
    public static Hashtable? hashtableFromJsonG(this string? json) => QuillJSONG.jsonDecode(json) as Hashtable;

    /// <summary>Null when the text is no array.</summary>
    public static List<object?>? arrayListFromJsonG(this string? json)
    {
        using (ExeTimerSum.Create(ArrayListFromJsonExeTimer))
            return QuillJSONG.jsonDecode(json) as List<object?>;
    }

    /// <summary>Takes the quotes away, and what is escaped between them.</summary>
    public static string Unquote(this string str)
    {
        var text = new StringBuilder(str.Length);
        for (var i = 0; i < str.Length;)
            if (str[i] != '"')
                text.Append(str[i++]);
            else
            {
                var reader = new QuillJSONGReader(str, i);
                text.Append(reader.ReadString());
                i = reader.Index;
            }
        var read = text.ToString();
        // A text within a text is still escaped.
        return read != str && read.Contains("\\u") ? read.Unquote() : read;
    }

    /// <summary>Lays out what <see cref="toJsonG(IDictionary, bool)"/> wrote: objects in lines of their own, indented.</summary>
    /// <param name="includeOrg">Puts the text as it was above it.</param>
    public static string DecodeFromQuillJsonOutput(this string str, bool includeOrg)
    {
        var text = str.Unquote().Replace('\n', ' ');
        if (text.Length < LongText)
            return text;
        var lines = new StringBuilder();
        if (includeOrg)
            lines.Append(str).Append(NewLine).Append('-', 54).Append(NewLine);
        lines.Append(text[0]);
        var depth = text[0] == '{' ? 1 : 0;
        var (afterBreak, afterClose) = (false, false);
        for (var i = 1; i < text.Length; i++)
            switch (text[i])
            {
                case ']':
                    lines.Append(']');
                    break;
                case '}':
                    lines.Append('}');
                    depth -= 2;
                    afterClose = true;
                    break;
                case '{' when i + 2 < text.Length && char.IsAsciiDigit(text[i + 1]) && text[i + 2] == '}':
                    // A placeholder in a text.
                    lines.Append(text, i, 3);
                    i += 2;
                    afterBreak = false;
                    break;
                case '{':
                    if (afterBreak)
                        lines.Append('\t');
                    else
                        lines.Append(NewLine).Append('\t', Math.Max(0, depth + 1));
                    lines.Append("{\t");
                    depth += 2;
                    afterBreak = false;
                    break;
                case ',' when afterClose:
                    lines.Append(',').Append(NewLine).Append('\t', Math.Max(0, depth));
                    i++;
                    (afterBreak, afterClose) = (true, false);
                    break;
                default:
                    lines.Append(text[i]);
                    (afterBreak, afterClose) = (false, false);
                    break;
            }
        var laidOut = NameAtLineEnd().Replace(lines.ToString(), "$1\r\n$3$2$3\t");
        return TabInShortObject().Replace(EmptyLine().Replace(laidOut, NewLine), "$1{$2");
    }

    [GeneratedRegex(@"([{\s])(\S+:\[?\r\n)(\t*)\t")]
    private static partial Regex NameAtLineEnd();

    [GeneratedRegex(@"\r\n\s*\r\n")]
    private static partial Regex EmptyLine();

    [GeneratedRegex(@"(\r\n\t+){\t([^\r\n]+})")]
    private static partial Regex TabInShortObject();
}
