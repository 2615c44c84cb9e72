using System.Collections;
using System.Diagnostics.CodeAnalysis;
using System.Numerics;
using System.Text;

namespace MLib;

/// <summary>
/// Reads and writes JSON without knowing its types: objects are hash tables, arrays are lists, numbers are doubles. What it
/// tells about the last reading is for those who look into an error: any thread overwrites it.
/// </summary>
public static class QuillJSONV2
{
    private static readonly IKXLogger logger = KXLogManager.GetLogger("QuillJson");
    private static int lastErrorIndex = -1;

    /// <summary>What an exception calls the place of the damage.</summary>
    internal const string ErrorIndex = nameof(ErrorIndex);

    /// <summary>Stands between the items of arrays and objects that are written.</summary>
    public static string ItemSep { get; set; } = ",";

    /// <summary>What was wrong. Says so too when the value was null, which looks the same to the caller.</summary>
    public static string? LastError { get; private set; }

    /// <summary>The last text, if <see cref="QuillJSONV2Config.SaveLastDecode"/> was on.</summary>
    public static string? lastDecode { get; set; }

    /// <summary>The value that a text begins with, or null when any of it is damaged.</summary>
    /// <param name="useList">Arrays become a <see cref="List{T}"/> of objects instead of an <see cref="System.Collections.ArrayList"/>.</param>
    public static object? jsonDecode(string? json, bool useList = false)
    {
        try
        {
            return Decode(json, useList);
        }
        catch (FormatException)
        {
            return null;
        }
    }

    /// <inheritdoc cref="jsonDecode(string?, bool)"/>
    public static object? jsonDecode(CharBufferSlice json, bool useList = false) => jsonDecode(new string(json.Span), useList);

    /// <summary>Reads ASCII: each byte is a character.</summary>
    /// <inheritdoc cref="jsonDecode(string?, bool)"/>
    public static object? jsonDecode(BufferInBuffer json, bool useList = false) => jsonDecode(Encoding.Latin1.GetString(json.Span), useList);

    /// <summary>Appends the numbers of an array that has nothing else, given as characters or as UTF-8. Null when it is anything else.</summary>
    /// <param name="array">Made when there is none.</param>
    public static List<double>? jsonDecodeDoubleList<T>(ReadOnlySpan<T> json, [NotNull] ref List<double>? array)
        where T : unmanaged, IBinaryInteger<T>
    {
        array ??= new(json.Count(T.CreateTruncating(',')) + 1);
        return jsonDecodeNumberList(json, array) ? array : null;
    }

    /// <summary>As <see cref="jsonDecodeDoubleList"/>, for numbers of any type. False when it is anything else.</summary>
    public static bool jsonDecodeNumberList<T, TNumber>(ReadOnlySpan<T> json, List<TNumber> array)
        where T : unmanaged, IBinaryInteger<T> where TNumber : INumber<TNumber>
    {
        if (!Begin(json.IsEmpty, null))
            return false;
        var at = 0;
        try
        {
            QuillNumber.ReadArray(json, ref at, array);
            return true;
        }
        catch (FormatException e)
        {
            Note(e, at);
            return false;
        }
    }

    /// <summary>Appends the strings of an array that has nothing else. Null when it is anything else.</summary>
    /// <inheritdoc cref="jsonDecodeDoubleList"/>
    public static List<object>? jsonDecodeStringList(ReadOnlySpan<char> json, [NotNull] ref List<object>? array)
    {
        array ??= [];
        if (!Begin(json.IsEmpty, null))
            return null;
        var reader = new QuillReader(json);
        try
        {
            reader.ReadStrings(array);
            return array;
        }
        catch (FormatException e)
        {
            Note(e, reader.Index);
            return null;
        }
    }

    public static string jsonEncode(object? json, bool sort = false)
    {
        var text = new QuillWriter("QJsonV2")
        {
            Separator = ItemSep,
            AsciiOnly = KXQuillJsonConfig.EscapeAllUnicode,
            Sort = sort,
        }.Write(json);
        if (text.Length >= QuillJSONV2Config.GCTraceThreshold)
            GCTracer.TryAdd("QJsonV2", text);
        return text;
    }

    public static bool lastDecodeSuccessful() => lastErrorIndex < 0;
    public static int getLastErrorIndex() => lastErrorIndex;

    /// <summary>The text around the last error, if there was one and the text was kept.</summary>
    public static string getLastErrorSnippet() =>
        lastErrorIndex is >= 0 and var at && lastDecode is { } text
            ? text[Math.Max(0, at - 5)..Math.Min(at + 16, text.Length)]
            : "";

    /// <summary>As <see cref="jsonDecode"/>, but damage is a <see cref="FormatException"/>.</summary>
    internal static object? Decode(string? json, bool useList)
    {
        if (!Begin(json is null, json))
            return null;
        var reader = new QuillReader(json) { UseList = useList };
        return Decode(ref reader);
    }

    /// <param name="copy">Gets what is read.</param>
    /// <inheritdoc cref="Decode(string?, bool)"/>
    internal static object? Decode(TextReader json, TextWriter? copy, bool useList)
    {
        Begin(false, null);
        using var window = new TextWindow(json, copy);
        var reader = new QuillReader(window) { UseList = useList };
        return Decode(ref reader);
    }

    private static object? Decode(ref QuillReader reader)
    {
        try
        {
            var value = reader.ReadValue();
            if (value is null)
                LastError = "parseValue，TOKEN_NULL";
            return value;
        }
        catch (FormatException e)
        {
            Note(e, reader.Index);
            throw new FormatException($"{e.Message} [{reader.Index}]") { Data = { [ErrorIndex] = reader.Index } };
        }
    }

    private static bool Begin(bool missing, string? json)
    {
        lastDecode = QuillJSONV2Config.SaveLastDecode ? json : null;
        LastError = missing ? "输入json是空" : null;
        lastErrorIndex = -1;
        return !missing;
    }

    private static void Note(FormatException e, int index)
    {
        LastError = e.Message;
        lastErrorIndex = index;
        // Texts that were cut off: whoever sent or kept them has lost something.
        if (e.Message.Contains("数据不全", StringComparison.Ordinal))
            logger.Error(e.Message);
    }

    // For those who build on this version.

    /// <summary>Appends a dictionary or a list; false for anything else.</summary>
    public static bool serializeObjectOrArray(object? objectOrArray, System.Text.StringBuilder builder, bool sort = false)
    {
        if (objectOrArray is not (IDictionary or IList))
            return false;
        builder.Append(jsonEncode(objectOrArray, sort));
        return true;
    }

    /// <summary>Sorts a list of numbers or strings, and leaves all others as they are.</summary>
    public static void sortArrayList(IList list) => QuillWriter.SortItems(list);

    /// <summary>Whether it is a character of ASCII that can be seen, or a blank.</summary>
    public static bool IsPrintable(int character) => character is >= ' ' and <= '~';
}

public static class QuillJSONV2Config
{
    /// <summary>Keeps the last text that was read, so that <see cref="QuillJSONV2.getLastErrorSnippet"/> can show a part of it.</summary>
    public static bool SaveLastDecode { get; set; } = KXRuntimeOptions.Has("QuillJsonSaveLastDecode", false);

    /// <summary>From this length on <see cref="GCTracer"/> watches what was written. From the option "QuillJsonV2_GCTraceThreshold.txt".</summary>
    public static int GCTraceThreshold { get; set; } = ReadThreshold();

    private static int ReadThreshold() =>
        KXRuntimeOptions.Folder is not null && KXRuntimeOptions.ReadOrDefault("QuillJsonV2_GCTraceThreshold.txt", null) is { } text
            ? text.ToInt32()
            : 131072;
}

public static class KXQuillJsonConfigV2
{
    /// <summary>Writes a space behind each comma.</summary>
    public static bool SpaceBetweenItems
    {
        get => QuillJSONV2.ItemSep == ", ";
        set => QuillJSONV2.ItemSep = value ? ", " : ",";
    }
}

public static class KXQuillJsonConfig
{
    /// <summary>Writes JSON in ASCII alone.</summary>
    public static bool EscapeAllUnicode { get; set; }
}
