using System.Globalization;

namespace RV58.Server.Shared;

/// <summary>Numbers as saved games and screens write them, whatever the machine's language.</summary>
internal static class NumberTexts
{
    public static string Text(this IFormattable number) => number.ToString(null, CultureInfo.InvariantCulture);
}

/// <summary>Reads that leave nothing behind: the dictionaries' own <c>Get</c> adds what isn't there.</summary>
public static class DictionaryReads
{
    public static int ValueOr(this SaveableIntDictionary dictionary, string key, int otherwise) =>
        dictionary.TryGetValue(key, out var value) ? value : otherwise;

    public static double ValueOr(this SaveableDoubleDictionary dictionary, string key, double otherwise) =>
        dictionary.TryGetValue(key, out var value) ? value : otherwise;

    public static string ValueOr(this SaveableStrDictionary dictionary, string key, string otherwise) =>
        dictionary.TryGetValue(key, out var value) && value is not null ? value : otherwise;
}
