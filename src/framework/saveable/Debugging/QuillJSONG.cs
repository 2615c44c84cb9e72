using System.Collections;
using System.Globalization;
using System.Text;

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
