using System.Globalization;

namespace MLib;

/// <summary>Extensions of strings for daily work.</summary>
public static partial class StringExtensions
{
    // What is no such number is 0, or the default that the caller gives.

    public static int ToInt32(this string? value) => value.SafeToInt32(0);
    public static uint ToUInt32(this string? value) => value.SafeToUInt32(0);

    public static int SafeToInt32(this string? value, int defaultValue) =>
        int.TryParse(value, NumberStyles.Integer, CultureInfo.CurrentCulture, out var number) ? number : defaultValue;

    public static uint SafeToUInt32(this string? value, uint defaultValue) =>
        uint.TryParse(value, NumberStyles.Integer, CultureInfo.CurrentCulture, out var number) ? number : defaultValue;

    public static long ToInt64(this string? value) =>
        long.TryParse(value, NumberStyles.Integer, CultureInfo.CurrentCulture, out var number) ? number : 0;

    public static short ToInt16(this string? value) =>
        short.TryParse(value, NumberStyles.Integer, CultureInfo.CurrentCulture, out var number) ? number : (short)0;

    public static decimal ToDecimal(this string? value) =>
        decimal.TryParse(value, NumberStyles.Number, CultureInfo.CurrentCulture, out var number) ? number : 0;

    /// <summary>True, yes, t or y; false, no, f or n; everything else is an error.</summary>
    public static bool ToBoolean(this string? value)
    {
        if (value.InVisible())
            throw new ArgumentException("value");
        return value.ToLower(CultureInfo.CurrentCulture).Trim() switch
        {
            "true" or "yes" or "t" or "y" => true,
            "false" or "no" or "f" or "n" => false,
            _ => throw new ArgumentException("Invalid boolean"),
        };
    }

    /// <summary>Any way of writing a whole number counts, 1,000 and (7) too.</summary>
    public static bool IsInteger(this string? val) => int.TryParse(val, NumberStyles.Any, CultureInfo.InvariantCulture, out _);

    /// <inheritdoc cref="IsInteger"/>
    public static bool IsNumeric(this string? val) => double.TryParse(val, NumberStyles.Any, CultureInfo.InvariantCulture, out _);

    public static bool IsDateTime(this string? data, string dateFormat) =>
        DateTime.TryParseExact(data, dateFormat, CultureInfo.InvariantCulture, DateTimeStyles.None, out _);

    /// <summary>Each part as a value, made when it is read.</summary>
    public static IEnumerable<T> SplitTo<T>(this string str, params char[] separator) where T : IConvertible =>
        str.SplitTo<T>(StringSplitOptions.None, separator);

    /// <inheritdoc cref="SplitTo{T}(string, char[])"/>
    public static IEnumerable<T> SplitTo<T>(this string str, StringSplitOptions options, params char[] separator)
        where T : IConvertible =>
        str.Split(separator, options).Select(one => (T)Convert.ChangeType(one, typeof(T), CultureInfo.CurrentCulture));
}
