using System.Collections;
using System.Diagnostics;
using System.Globalization;
using System.Runtime.CompilerServices;
using System.Text;
using System.Text.RegularExpressions;

namespace KXFrameWork.Common.Inner;

/// <summary>JSON for logs. The writer leaves out all quotes: its texts are for people, and nothing can read them back.</summary>
internal static class QuillJSONG
{
    private static int lastErrorIndex = -1;
    private static string lastDecode = "";

    /// <summary>Objects become hash tables, arrays lists and numbers doubles.</summary>
    public static object? jsonDecode(string? json)
    {
        lastDecode = json ?? "";
        if (json is null)
            return null;
        var reader = new QuillJSONGReader(json, 0);
        var success = true;
        var value = reader.ReadValue(ref success);
        lastErrorIndex = success ? -1 : reader.Index;
        return value;
    }

    // Of the last text that anybody read.

    public static bool lastDecodeSuccessful() => lastErrorIndex == -1;
    public static int getLastErrorIndex() => lastErrorIndex;

    /// <summary>What stands around the error.</summary>
    public static string getLastErrorSnippet() => lastDecodeSuccessful()
        ? ""
        : lastDecode[Math.Max(0, lastErrorIndex - 5)..Math.Min(lastDecode.Length, lastErrorIndex + 16)];

    /// <summary>Null when there is anything that can't be written.</summary>
    /// <param name="sort">By keys, and lists by their items. What stands within is sorted in any case.</param>
    public static string? jsonEncode(object? json, bool sort)
    {
        var text = new StringBuilder();
        return Write(text, json, sort) ? text.ToString() : null;
    }

    private static bool Write(StringBuilder text, object? value, bool sort) => value switch
    {
        null => Write(text, "null"),
        bool yes => Write(text, yes ? "true" : "false"),
        string or char => Write(text, value.ToString()!),
        decimal number => Write(text, number.ToString(CultureInfo.InvariantCulture)),
        IFormattable number when value.GetType().IsPrimitive => Write(text, number.ToString(null, CultureInfo.InvariantCulture)),
        IDictionary map => WriteAll(text, '{', Sorted(map.Keys.Cast<object>(), sort), '}',
            key => Write(text, key + ":") && Write(text, map[key!], sort: true)),
        IList list => WriteAll(text, '[', Sorted(list.Cast<object?>(), sort), ']', item => Write(text, item, sort: true)),
        _ => false,
    };

    private static bool Write(StringBuilder text, string value)
    {
        text.Append(value);
        return true;
    }

    private static bool WriteAll(StringBuilder text, char open, IEnumerable<object?> all, char close, Func<object?, bool> write)
    {
        text.Append(open);
        var first = text.Length;
        foreach (var one in all)
        {
            if (text.Length > first)
                text.Append(", ");
            if (!write(one))
                return false;
        }
        text.Append(close);
        return true;
    }

    /// <summary>In an order of their own, as the caller may still need the one they have. Objects stay as they are.</summary>
    private static IEnumerable<object?> Sorted(IEnumerable<object?> all, bool sort) =>
        sort && all.All(static one => one is string) ? all.Order(Comparer<object?>.Create(static (a, b) => string.CompareOrdinal((string?)a, (string?)b)))
        : sort && all.All(static one => one is IComparable) && all.DistinctBy(static one => one!.GetType()).Count() == 1 ? all.Order()
        : all;
}

/// <summary>Reads JSON and minds little how it is written: commas may be missing, or be too many.</summary>
internal ref struct QuillJSONGReader(ReadOnlySpan<char> json, int index)
{
    private readonly ReadOnlySpan<char> json = json;

    public int Index { get; private set; } = index;

    /// <summary>A damaged object or array is null where it stands. Only what is no value at all counts as a failure.</summary>
    public object? ReadValue(ref bool success)
    {
        RuntimeHelpers.EnsureSufficientExecutionStack();
        Skip(" \t\n\r");
        var rest = json[Math.Min(Index, json.Length)..];
        switch (rest)
        {
            case ['{', ..]: return ReadObject();
            case ['[', ..]: return ReadArray();
            case ['"', ..]: return ReadString();
            case ['t', 'r', 'u', 'e', ..]: Index += 4; return true;
            case ['f', 'a', 'l', 's', 'e', ..]: Index += 5; return false;
            case ['n', 'u', 'l', 'l', ..]: Index += 4; return null;
            case ['-' or (>= '0' and <= '9'), ..]:
                Skip("0123456789+-.eE");
                return double.Parse(rest[..(Index - (json.Length - rest.Length))], NumberStyles.Float, CultureInfo.InvariantCulture);
            default: success = false; return null;
        }
    }

    /// <summary>From an opening quote to behind the closing one. Null when there is none.</summary>
    public string? ReadString()
    {
        var text = new StringBuilder();
        for (Index++; Index < json.Length; Index++)
            switch (json[Index..])
            {
                case ['"', ..]:
                    Index++;
                    return text.ToString();
                case ['\\', 'u', _, _, _, _, ..]:
                    text.Append((char)ushort.Parse(json.Slice(Index + 2, 4), NumberStyles.AllowHexSpecifier, CultureInfo.InvariantCulture));
                    Index += 5;
                    break;
                case ['\\', 'u', ..] or ['\\']:
                    return null;
                case ['\\', var escaped, ..]:
                    if ("\"\\/bfnrt".IndexOf(escaped) is >= 0 and var known)
                        text.Append("\"\\/\b\f\n\r\t"[known]);
                    Index++;
                    break;
                default:
                    text.Append(json[Index]);
                    break;
            }
        return null;
    }

    private Hashtable? ReadObject()
    {
        var read = new Hashtable();
        for (Index++; !IsAtEnd('}');)
        {
            if (json[Index..] is not ['"', ..] || ReadString() is not { } name)
                return null;
            Skip(" \t\n\r");
            if (json[Index..] is not [':', ..])
                return null;
            Index++;
            var success = true;
            read[name] = ReadValue(ref success);
            if (!success)
                return null;
        }
        return Index++ < json.Length ? read : null;
    }

    private List<object?>? ReadArray()
    {
        var read = new List<object?>();
        for (Index++; !IsAtEnd(']');)
        {
            var success = true;
            read.Add(ReadValue(ref success));
            if (!success)
                return null;
        }
        return Index++ < json.Length ? read : null;
    }

    private bool IsAtEnd(char bracket)
    {
        Skip(", \t\n\r");
        return Index >= json.Length || json[Index] == bracket;
    }

    private void Skip(string chars)
    {
        while (Index < json.Length && chars.Contains(json[Index]))
            Index++;
    }
}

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
