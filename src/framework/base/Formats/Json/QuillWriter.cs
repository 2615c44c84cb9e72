using System.Buffers;
using System.Collections;
using System.Globalization;

namespace MLib;

/// <summary>Writes what <see cref="QuillReader"/> reads, and numbers of every type, as JSON without blanks.</summary>
internal ref struct QuillWriter(string owner)
{
    private static readonly SearchValues<char> escaped = Among(160, static c => char.IsControl(c) || c is '"' or '\\');
    private static readonly SearchValues<char> plainAscii = Among(127, static c => !char.IsControl(c) && c is not ('"' or '\\'));

    private StringBuilderByAP text = StringBuilderByAP.Create(owner);
    private int depth;

    public string Separator { get; init; } = ",";
    public bool AsciiOnly { get; init; }

    /// <summary>Objects have their members in the order of their names.</summary>
    public bool Sort { get; init; }

    /// <summary>With <see cref="Sort"/>, lists of numbers or strings are sorted too, and stay so.</summary>
    public bool SortLists { get; init; }

    public string Write(object? value)
    {
        try
        {
            WriteValue(value);
            return text.ToStringG();
        }
        finally
        {
            text.Dispose();
        }
    }

    private void WriteValue(object? value)
    {
        switch (value)
        {
            case null:
                text.Append("null");
                break;
            case string s:
                WriteString(s);
                break;
            case Hashtable or Dictionary<string, string?> or Dictionary<string, int>:
                WriteObject((IDictionary)value);
                break;
            case IList list:
                WriteArray(list);
                break;
            case char c:
                WriteString([c]);
                break;
            case decimal d:
                WriteString(d.ToString(CultureInfo.InvariantCulture));
                break;
            case bool b:
                text.Append(b ? "true" : "false");
                break;
            case double d:
                WriteNumber(d, "G15");
                break;
            case float f:
                WriteNumber(f, "G7");
                break;
            case ISpanFormattable integer when value.GetType().IsPrimitive:
                WriteNumber(integer, "");
                break;
            default:
                throw new NotSupportedException($"QuillJson不支持该类型: [{value.GetType().FullName}]");
        }
    }

    private void WriteObject(IDictionary members)
    {
        Open('{');
        if (Sort)
        {
            var names = members.Keys.Cast<string>().ToList();
            names.Sort(StringComparer.Ordinal);
            foreach (var (i, name) in names.Index())
                WriteMember(i == 0, name, members[name]);
        }
        else
        {
            var first = true;
            for (var member = members.GetEnumerator(); member.MoveNext(); first = false)
                WriteMember(first, (string)member.Key, member.Value);
        }
        Close('}');
    }

    private void WriteMember(bool first, string name, object? value)
    {
        if (!first)
            text.Append(Separator);
        WriteString(name);
        text.Append(':');
        WriteValue(value);
    }

    private void WriteArray(IList items)
    {
        if (Sort && SortLists)
            SortItems(items);
        Open('[');
        for (var i = 0; i < items.Count; i++)
        {
            if (i > 0)
                text.Append(Separator);
            WriteValue(items[i]);
        }
        Close(']');
    }

    internal static void SortItems(IList items)
    {
        switch (items)
        {
            case List<int> numbers:
                numbers.Sort();
                break;
            case List<long> numbers:
                numbers.Sort();
                break;
            case List<float> numbers:
                numbers.Sort();
                break;
            case List<string> texts:
                texts.Sort(StringComparer.Ordinal);
                break;
        }
    }

    /// <summary>What contains itself would take all stack, and what is deeper than this nobody could read back.</summary>
    private void Open(char bracket)
    {
        if (++depth > QuillReader.MaxDepth)
            throw new NotSupportedException("QuillJson嵌套太深");
        text.Append(bracket);
    }

    private void Close(char bracket)
    {
        depth--;
        text.Append(bracket);
    }

    private void WriteString(scoped ReadOnlySpan<char> value)
    {
        text.Append('"');
        while ((AsciiOnly ? value.IndexOfAnyExcept(plainAscii) : value.IndexOfAny(escaped)) is >= 0 and var plain)
        {
            text.Append(value[..plain]);
            WriteEscape(value[plain]);
            value = value[(plain + 1)..];
        }
        text.Append(value);
        text.Append('"');
    }

    private void WriteEscape(char c)
    {
        var letter = c switch
        {
            '"' or '\\' => c,
            '\b' => 'b',
            '\f' => 'f',
            '\n' => 'n',
            '\r' => 'r',
            '\t' => 't',
            _ => 'u',
        };
        text.Append('\\');
        text.Append(letter);
        if (letter == 'u')
            WriteNumber((int)c, "x4");
    }

    private void WriteNumber<T>(T number, ReadOnlySpan<char> format) where T : ISpanFormattable
    {
        Span<char> digits = stackalloc char[32];
        number.TryFormat(digits, out var length, format, CultureInfo.InvariantCulture);
        text.Append(digits[..length]);
    }

    private static SearchValues<char> Among(int count, Func<char, bool> wanted) =>
        SearchValues.Create([.. Enumerable.Range(0, count).Select(static i => (char)i).Where(wanted)]);
}
