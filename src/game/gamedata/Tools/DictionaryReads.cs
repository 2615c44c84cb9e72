/*
 * Gives saveable dictionaries a lookup with a fallback, built on TryGetValue so that reading
 * doesn't change what is saved.
 */
namespace RV58.Server.Shared;

/// <summary>Reads that leave nothing behind: the dictionaries' own <c>Get</c> adds what isn't there.</summary>
public static class DictionaryReads
{
    /// <summary>
    /// A stored 0 counts as present and is returned instead of the fallback.
    /// </summary>
    public static int ValueOr(this SaveableIntDictionary dictionary, string key, int otherwise) =>
        dictionary.TryGetValue(key, out var value) ? value : otherwise;

    public static double ValueOr(this SaveableDoubleDictionary dictionary, string key, double otherwise) =>
        dictionary.TryGetValue(key, out var value) ? value : otherwise;

    /// <summary>
    /// A stored null counts as missing here, so the caller gets the fallback.
    /// </summary>
    public static string ValueOr(this SaveableStrDictionary dictionary, string key, string otherwise) =>
        dictionary.TryGetValue(key, out var value) && value is not null ? value : otherwise;
}
