/*
 * Parses and writes numbers with the invariant culture, so "1.5" reads the same where the local
 * decimal sign is a comma. Null is read as empty text, on which Float, Int and Double throw a
 * FormatException.
 */
using System.Globalization;

namespace K7.BattleSystem;

/// <summary>Numbers in scripts, the same wherever the game is played.</summary>
internal static class BattleNumbers
{
    public static float Float(string? text) => float.Parse(text ?? "", CultureInfo.InvariantCulture);
    /// <summary>
    /// A sign and surrounding blanks are accepted, but "2.0" throws.
    /// </summary>
    public static int Int(string? text) => int.Parse(text ?? "", NumberStyles.Integer, CultureInfo.InvariantCulture);
    public static double Double(string? text) => double.Parse(text ?? "", CultureInfo.InvariantCulture);

    /// <summary>
    /// Accepts the same forms as Float, such as "1,200.5", but returns false instead of throwing.
    /// </summary>
    public static bool TryFloat(ReadOnlySpan<char> text, out float number) =>
        float.TryParse(text, NumberStyles.Float | NumberStyles.AllowThousands, CultureInfo.InvariantCulture, out number);

    public static string Text(this float number) => number.ToString(CultureInfo.InvariantCulture);
    public static string Text(this double number) => number.ToString(CultureInfo.InvariantCulture);
    public static string Text(this int number) => number.ToString(CultureInfo.InvariantCulture);
}
