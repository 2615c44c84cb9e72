/*
 * Hands hash tables, string dictionaries and lists to QuillJSONV0 and narrows what it reads with a
 * cast, so a JSON null and a value of the wrong kind both give null, while a FormatException
 * raised inside a number or escape passes through.
 */
using System.Collections;

namespace MLib;

/// <summary>What a text holds, by <see cref="QuillJSONV0"/>; null when it is something else.</summary>
public static class QuillJsonExtensionsV0
{
    public static string? toJson(Hashtable? obj, bool sort = false) => QuillJSONV0.jsonEncode(obj, sort);
    public static string? toJson(Dictionary<string, string>? obj, bool sort = false) => QuillJSONV0.jsonEncode(obj, sort);
    public static string? toJson(IList? obj, bool sort = false) => QuillJSONV0.jsonEncode(obj, sort);
    public static ArrayList? arrayListFromJson(string? json) => QuillJSONV0.jsonDecode(json) as ArrayList;
    public static Hashtable? hashtableFromJson(string? json) => QuillJSONV0.jsonDecode(json) as Hashtable;
}
