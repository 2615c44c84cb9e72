using System.Diagnostics.CodeAnalysis;

namespace MLib;

/// <summary>Changes that tell whether there was anything to change.</summary>
public static class SupportStringExts
{
    /// <summary>Removes a character where it occurs last.</summary>
    public static bool RemoveLastG([NotNullWhen(true)] this string? str, char c, [NotNullIfNotNull(nameof(str))] out string? newStr)
    {
        var last = str?.LastIndexOf(c) ?? -1;
        newStr = last < 0 ? str : str!.Remove(last, 1);
        return last >= 0;
    }

    /// <summary>Removes a character at the end and the white space behind it.</summary>
    public static bool EndsWithIgnoreEmptyAndRemove(
        [NotNullWhen(true)] this string? str, char c, [NotNullIfNotNull(nameof(str))] out string? newStr)
    {
        var last = str.SafeLength() - 1;
        while (last >= 0 && str![last] != c && char.IsWhiteSpace(str[last]))
            last--;
        var ends = last >= 0 && str![last] == c;
        newStr = ends ? str![..last] : str;
        return ends;
    }
}
