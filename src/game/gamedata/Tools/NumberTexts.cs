using System.Globalization;

namespace RV58.Server.Shared;

/// <summary>Numbers as saved games and screens write them, whatever the machine's language.</summary>
internal static class NumberTexts
{
    public static string Text(this IFormattable number) => number.ToString(null, CultureInfo.InvariantCulture);
}
