/*
 * Narrows what QuillJSONV2 reads to the one kind of value a caller expects. Whole texts go through
 * Read, which turns a FormatException from Decode into a logged error and null; the overload for
 * streams does the same by itself. Lists of only numbers or strings go to the list readers of
 * QuillJSONV2, which catch damage themselves and answer null or false. KXQuillJSON passes its
 * calls on without logging here.
 */
using System.Collections;
using System.Diagnostics.CodeAnalysis;
using System.Numerics;

namespace MLib;

/// <summary>Untyped JSON for those who know what a text holds: anything else is null, and damage is logged.</summary>
public static class QuillJSONV2Facade
{
    /// <summary>
    /// The placeholder gets the length of the text when a string was read, but the index of the
    /// damage when a stream was.
    /// </summary>
    private const string NoHashtable = "[{0:n0}] hashtableFromJson出现异常";
    private const string NoList = "arrayListFromJson出现异常..ම..LEN[{0:n0}]ඉ";

    private static readonly IKXLogger logger = KXLogManager.GetLogger("QJsonV2");

    public static string ToJsonByV2(IDictionary? obj, bool sort = false) => QuillJSONV2.jsonEncode(obj, sort);
    public static string ToJsonByV2(IList? obj, bool sort = false) => QuillJSONV2.jsonEncode(obj, sort);

    /// <param name="useList">Arrays become a <see cref="List{T}"/> of objects instead of an <see cref="ArrayList"/>.</param>
    public static Hashtable? HashtableFromJsonByV2(string? json, bool useList = false) =>
        Read(json, useList, NoHashtable) as Hashtable;

    /// <param name="dumpFile">Gets a copy of what is read.</param>
    /// <inheritdoc cref="HashtableFromJsonByV2(string?, bool)"/>
    public static Hashtable? HashtableFromJsonByV2(TextReader stream, TextWriter? dumpFile, bool useList = false)
    {
        try
        {
            // Decode gives back only its buffer, so the stream and dumpFile stay open for the
            // caller. Reading goes in blocks, so both may have moved past the end of the value.
            return QuillJSONV2.Decode(stream, dumpFile, useList) as Hashtable;
        }
        catch (FormatException e)
        {
            // Decode puts the index into Data before it throws; it counts characters from where
            // reading began, not from the current block.
            logger.Error(e, NoHashtable, e.Data[QuillJSONV2.ErrorIndex]);
            return null;
        }
    }

    public static ArrayList? ArrayListFromJsonByV2(string? json)
    {
        var value = Read(json, useList: false, NoList);
        // Null is left out because damage was already logged in Read, and a null text or a JSON
        // null is no error. A text such as {} arrives as a Hashtable, is logged with its type and
        // gives null.
        if (value is not (null or ArrayList))
            logger.Error("程序编写错误：返回{0}", value.GetType());
        return value as ArrayList;
    }

    /// <summary>
    /// The cast fits only because useList is true; an ArrayList would become null here.
    /// </summary>
    public static List<object?>? ObjectListFromJsonByV2(string? json) => Read(json, useList: true, NoList) as List<object?>;

    /// <inheritdoc cref="QuillJSONV2.jsonDecodeDoubleList"/>
    public static List<double>? DoubleListFromJsonByV2(string? json, [NotNull] ref List<double>? array) =>
        QuillJSONV2.jsonDecodeDoubleList(json.AsSpan(), ref array);

    /// <inheritdoc cref="QuillJSONV2.jsonDecodeDoubleList"/>
    public static List<double>? DoubleListFromJsonByV2(BufferInBuffer bib, [NotNull] ref List<double>? array) =>
        QuillJSONV2.jsonDecodeDoubleList(bib.Span, ref array);

    /// <inheritdoc cref="QuillJSONV2.jsonDecodeNumberList"/>
    public static bool NumberListFromJsonByV2<T>(string? json, List<T> array) where T : INumber<T> =>
        QuillJSONV2.jsonDecodeNumberList(json.AsSpan(), array);

    /// <inheritdoc cref="QuillJSONV2.jsonDecodeNumberList"/>
    public static bool NumberListFromJsonByV2<T>(ReadOnlySpan<byte> utf8, List<T> array) where T : INumber<T> =>
        QuillJSONV2.jsonDecodeNumberList(utf8, array);

    /// <inheritdoc cref="QuillJSONV2.jsonDecodeStringList"/>
    public static List<object>? StringListFromJsonByV2(string? json, [NotNull] ref List<object>? array) =>
        QuillJSONV2.jsonDecodeStringList(json, ref array);

    /// <inheritdoc cref="QuillJSONV2.jsonDecodeStringList"/>
    public static List<object>? StringListFromJsonByV2(CharBufferSlice cbs, [NotNull] ref List<object>? array) =>
        QuillJSONV2.jsonDecodeStringList(cbs.Span, ref array);

    private static object? Read(string? json, bool useList, string failed)
    {
        try
        {
            return QuillJSONV2.Decode(json, useList);
        }
        catch (FormatException e)
        {
            // A null text doesn't get here, since Decode returns null for it without throwing.
            logger.Error(e, failed, json?.Length);
            return null;
        }
    }
}

/// <summary>Untyped JSON in the one form that no setting changes.</summary>
public static class KXQuillJSON
{
    public static object? jsonDecode(string? json) => QuillJSONV2.jsonDecode(json);
    /// <summary>
    /// ItemSep and EscapeAllUnicode still shape this text; the version chosen in KXQuillJsonFacade
    /// doesn't.
    /// </summary>
    public static string jsonEncode(object? json, bool sortKeys = false) => QuillJSONV2.jsonEncode(json, sortKeys);
}
