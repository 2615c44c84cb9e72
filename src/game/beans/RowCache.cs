/*
 * Keeps config rows per bean type and reads or writes numbers in the invariant culture, so that
 * the player's locale can't change what a config text means.
 */
using System.Globalization;

namespace RV58.Bean;

/// <summary>All rows of a type, in a list. It is kept once there are any.</summary>
internal static class RowCache<T> where T : BaseBean
{
    /// <summary>
    /// Static in a generic class, so each T has its own list; callers share it, and a change by one
    /// shows to the others.
    /// </summary>
    private static List<T>? rows;

    public static List<T> Rows
    {
        get
        {
            if (rows is not null)
                return rows;
            var now = ConfigTable.GetAllAsList<T>();
            if (now.Count > 0)
                rows = now;
            return now;
        }
    }
}

/// <summary>Numbers that authors write as text.</summary>
internal static class Numbers
{
    /// <summary>
    /// Null becomes "" and so throws FormatException like other bad text; IsInt returns false
    /// instead.
    /// </summary>
    public static int Int(string? text) => int.Parse(text ?? "", NumberStyles.Integer, CultureInfo.InvariantCulture);
    public static float Float(string? text) => float.Parse(text ?? "", CultureInfo.InvariantCulture);
    public static double Double(string? text) => double.Parse(text ?? "", CultureInfo.InvariantCulture);
    public static bool IsInt(string? text, out int number) => int.TryParse(text, NumberStyles.Integer, CultureInfo.InvariantCulture, out number);
    public static string Text(this IFormattable number, string? format = null) => number.ToString(format, CultureInfo.InvariantCulture);
}
