using System.Collections;

namespace MLib;

public enum QuillJsonVersion
{
    /// <summary>Texts as they were first written.</summary>
    ORG = 1,

    /// <summary>What is bound as <see cref="IQuillJsonV1"/>.</summary>
    ORG_UNICODE_FIXED = 2,

    /// <summary><see cref="QuillJSONV2"/>, which is used unless somebody chooses another.</summary>
    MW = 3,

    /// <summary>What is bound as <see cref="IQuillJsonBySS"/>.</summary>
    SS = 4,

    /// <summary>What is bound as <see cref="IQuillJsonByN"/>.</summary>
    N = 5,
}

/// <summary>Untyped JSON as the chosen <see cref="QuillJsonVersion"/> reads and writes it. <see cref="QuillJsonVersion.ORG"/> writes null for what can't be written.</summary>
public static class KXQuillJsonExtensions
{
    public static string toJson(this Hashtable? obj, bool sortKeys = false) => KXQuillJsonFacade.HashtableoJsonFunc(obj, sortKeys)!;
    public static string toJson(this Dictionary<string, string>? obj, bool sortKeys = false) => KXQuillJsonFacade.StrDictToJsonFunc(obj, sortKeys)!;
    public static string toJson(this IList? obj, bool sortKeys = false) => KXQuillJsonFacade.ListToJsonFunc(obj, sortKeys)!;
    public static ArrayList? arrayListFromJson(this string? json) => KXQuillJsonFacade.ArrayListFromJsonFunc(json);
    public static Hashtable? hashtableFromJson(this string? json) => KXQuillJsonFacade.HashtableFromJsonFunc(json);
}

/// <summary>Chooses who reads and writes for <see cref="KXQuillJsonExtensions"/>: all at once, or one operation by itself.</summary>
public static class KXQuillJsonFacade
{
    static KXQuillJsonFacade() => SetQuillJsonVersion(QuillJsonVersion.MW);

    public static QuillJsonVersion CurrentVersion { get; private set; }

    public static IListToJsonDelegate ListToJsonFunc { get; set; } = null!;
    public static HashtableToJsonDelegate HashtableoJsonFunc { get; set; } = null!;
    public static StrDictToJsonDelegate StrDictToJsonFunc { get; set; } = null!;
    public static ArrayListFromJsonDelegate ArrayListFromJsonFunc { get; set; } = null!;
    public static HashtableFromJsonDelegate HashtableFromJsonFunc { get; set; } = null!;

    /// <summary>Fails when nobody has bound that version; then the old one goes on.</summary>
    public static void SetQuillJsonVersion(QuillJsonVersion v)
    {
        CurrentVersion = v;
        switch (v)
        {
            case QuillJsonVersion.ORG:
                (ListToJsonFunc, HashtableoJsonFunc, StrDictToJsonFunc) = (QuillJsonExtensionsV0.toJson, QuillJsonExtensionsV0.toJson, QuillJsonExtensionsV0.toJson);
                (ArrayListFromJsonFunc, HashtableFromJsonFunc) = (QuillJsonExtensionsV0.arrayListFromJson, QuillJsonExtensionsV0.hashtableFromJson);
                break;
            case QuillJsonVersion.MW:
                (ListToJsonFunc, HashtableoJsonFunc, StrDictToJsonFunc) = (QuillJSONV2Facade.ToJsonByV2, QuillJSONV2Facade.ToJsonByV2, QuillJSONV2Facade.ToJsonByV2);
                (ArrayListFromJsonFunc, HashtableFromJsonFunc) = (QuillJSONV2Facade.ArrayListFromJsonByV2, static json => QuillJSONV2Facade.HashtableFromJsonByV2(json));
                break;
            case QuillJsonVersion.ORG_UNICODE_FIXED:
                Use<IQuillJsonV1>();
                break;
            case QuillJsonVersion.SS:
                Use<IQuillJsonBySS>();
                break;
            case QuillJsonVersion.N:
                Use<IQuillJsonByN>();
                break;
        }
    }

    private static void Use<T>() where T : class, IQuillJson
    {
        var json = The<T>.May;
        Mini.ThrowNullIf(json, "{0}没有注册", typeof(T).Name);
        (ListToJsonFunc, HashtableoJsonFunc, StrDictToJsonFunc) = (json.toJson, json.toJson, json.toJson);
        (ArrayListFromJsonFunc, HashtableFromJsonFunc) = (json.stringArrayListFromJson, json.hashtableFromJson);
    }
}

public delegate Hashtable? HashtableFromJsonDelegate(string? json);
public delegate ArrayList? ArrayListFromJsonDelegate(string? json);

/// <param name="sort">Members stand in the order of their keys.</param>
public delegate string? HashtableToJsonDelegate(Hashtable? table, bool sort);

/// <param name="sort">Members stand in the order of their keys.</param>
public delegate string? IListToJsonDelegate(IList? list, bool sort);

/// <param name="sort">Members stand in the order of their keys.</param>
public delegate string? StrDictToJsonDelegate(Dictionary<string, string>? table, bool sort);

/// <summary>What a text holds, by <see cref="QuillJSONV0"/>; null when it is something else.</summary>
public static class QuillJsonExtensionsV0
{
    public static string? toJson(Hashtable? obj, bool sort = false) => QuillJSONV0.jsonEncode(obj, sort);
    public static string? toJson(Dictionary<string, string>? obj, bool sort = false) => QuillJSONV0.jsonEncode(obj, sort);
    public static string? toJson(IList? obj, bool sort = false) => QuillJSONV0.jsonEncode(obj, sort);
    public static ArrayList? arrayListFromJson(string? json) => QuillJSONV0.jsonDecode(json) as ArrayList;
    public static Hashtable? hashtableFromJson(string? json) => QuillJSONV0.jsonDecode(json) as Hashtable;
}

/// <summary>
/// JSON as the first versions wrote and read it: texts are ASCII, sorting sorts lists too, and a value that can't be written makes all
/// of it null.
/// </summary>
public static class QuillJSONV0
{
    private static int lastErrorIndex = -1;
    private static string lastDecode = "";

    /// <summary>Null for anything that isn't JSON. Half a character fails, and so does a damaged number.</summary>
    public static object? jsonDecode(string? json)
    {
        lastDecode = json ?? "";
        if (json is null)
            return null;
        var reader = new QuillReader(json) { WholeCharacters = true };
        try
        {
            var value = reader.ReadValue();
            lastErrorIndex = -1;
            return value;
        }
        catch (FormatException) when (!reader.IsConverting)
        {
            lastErrorIndex = reader.Index;
            return null;
        }
    }

    public static string? jsonEncode(object? json, bool sort = false)
    {
        try
        {
            return new QuillWriter("QJsonV0") { AsciiOnly = true, Sort = sort, SortLists = true }.Write(json);
        }
        catch (NotSupportedException)
        {
            return null;
        }
    }

    public static bool lastDecodeSuccessful() => lastErrorIndex < 0;
    public static int getLastErrorIndex() => lastErrorIndex;

    /// <summary>The text around the last error.</summary>
    public static string getLastErrorSnippet() => lastErrorIndex is >= 0 and var at && lastDecode is var text
        ? text[Math.Clamp(at - 5, 0, text.Length)..Math.Min(at + 16, text.Length)]
        : "";
}
