using System.Diagnostics.CodeAnalysis;
using System.Text.RegularExpressions;

namespace MLib;

public static partial class StringExtensions
{
    /// <param name="stringToMatch">A regular expression; case is ignored.</param>
    public static int CountOccurrences(this string val, string stringToMatch) =>
        Regex.Count(val, stringToMatch, RegexOptions.IgnoreCase);

    /// <summary>Letters and spaces, of any alphabet.</summary>
    public static bool IsAlpha([NotNullWhen(true)] this string? val) => val.NotEmpty() && WithoutSpaces(val).All(char.IsLetter);

    /// <inheritdoc cref="IsAlpha"/>
    public static bool IsAlphaNumeric([NotNullWhen(true)] this string? val) =>
        val.NotEmpty() && WithoutSpaces(val).All(char.IsLetterOrDigit);

    public static bool IsEmailAddress(this string email) => Email().IsMatch(email);

    /// <summary>A scheme and a port may stand around the address, and other texts beside it.</summary>
    public static bool IsValidIPv4([NotNullWhen(true)] this string? val) => val.NotEmpty() && IPv4().IsMatch(val);

    private static string WithoutSpaces(string val) => val.Trim().Replace(" ", "", StringComparison.Ordinal);

    [GeneratedRegex(@"^[a-zA-Z][\w\.-]*[a-zA-Z0-9]@[a-zA-Z0-9][\w\.-]*[a-zA-Z0-9]\.[a-zA-Z][a-zA-Z\.]*[a-zA-Z]$")]
    private static partial Regex Email();

    [GeneratedRegex(
        @"(?:^|\s)([a-z]{3,6}(?=://))?(://)?((?:25[0-5]|2[0-4]\d|[01]?\d\d?)\.(?:25[0-5]|2[0-4]\d|[01]?\d\d?)\.(?:25[0-5]|2[0-4]\d|[01]?\d\d?)\.(?:25[0-5]|2[0-4]\d|[01]?\d\d?))(?::(\d{2,5}))?(?:\s|$)")]
    private static partial Regex IPv4();
}
