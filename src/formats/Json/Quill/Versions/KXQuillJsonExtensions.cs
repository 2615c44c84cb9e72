/*
 * Passes each call on to KXQuillJsonFacade.Current, which is looked up every time, so a change of
 * version counts from the next call. As these are extension methods, a null receiver does not
 * throw here but reaches the chosen reader or writer.
 */
using System.Collections;

namespace MLib;

/// <summary>Untyped JSON as the chosen <see cref="QuillJsonVersion"/> reads and writes it.</summary>
public static class KXQuillJsonExtensions
{
    public static string toJson(this Hashtable? obj, bool sortKeys = false) => KXQuillJsonFacade.Current.toJson(obj, sortKeys);
    public static string toJson(this Dictionary<string, string>? obj, bool sortKeys = false) => KXQuillJsonFacade.Current.toJson(obj, sortKeys);
    public static string toJson(this IList? obj, bool sortKeys = false) => KXQuillJsonFacade.Current.toJson(obj, sortKeys);
    public static ArrayList? arrayListFromJson(this string? json) => KXQuillJsonFacade.Current.stringArrayListFromJson(json);
    public static Hashtable? hashtableFromJson(this string? json) => KXQuillJsonFacade.Current.hashtableFromJson(json);
}
