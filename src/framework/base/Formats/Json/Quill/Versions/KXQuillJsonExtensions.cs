using System.Collections;

namespace MLib;

/// <summary>Untyped JSON as the chosen <see cref="QuillJsonVersion"/> reads and writes it. <see cref="QuillJsonVersion.ORG"/> writes null for what can't be written.</summary>
public static class KXQuillJsonExtensions
{
    public static string toJson(this Hashtable? obj, bool sortKeys = false) => KXQuillJsonFacade.HashtableoJsonFunc(obj, sortKeys)!;
    public static string toJson(this Dictionary<string, string>? obj, bool sortKeys = false) => KXQuillJsonFacade.StrDictToJsonFunc(obj, sortKeys)!;
    public static string toJson(this IList? obj, bool sortKeys = false) => KXQuillJsonFacade.ListToJsonFunc(obj, sortKeys)!;
    public static ArrayList? arrayListFromJson(this string? json) => KXQuillJsonFacade.ArrayListFromJsonFunc(json);
    public static Hashtable? hashtableFromJson(this string? json) => KXQuillJsonFacade.HashtableFromJsonFunc(json);
}
