namespace MLib;

public static partial class StrModifyExts
{
    /// <summary>No list is the empty text; a null in it adds nothing, but keeps its separators.</summary>
    public static string JoinC(this IEnumerable<string?>? list, string? s) => list is null ? "" : string.Join(s, list);

    /// <summary>A part of an array.</summary>
    public static string JoinC<T>(this T[]? array, int start, int size, string? s) =>
        array is not { Length: > 0 } ? "" : string.Join(s, new ArraySegment<T>(array, start, size));

    /// <inheritdoc cref="JoinC(IEnumerable{string?}?, string?)"/>
    public static string JoinSafe(this IEnumerable<string?>? list, string? s) => list.JoinC(s);

    /// <inheritdoc cref="JoinC(IEnumerable{string?}?, string?)"/>
    public static string JoinG(this IEnumerable<string?>? list, string? de) => list.JoinC(de);

    /// <summary>Lines that end as on Windows, on every platform.</summary>
    public static string JoinByCRLF(this IEnumerable<string?>? list) => list.JoinC("\r\n");

    /// <summary>With a space behind each comma; <see cref="JoinByCommaC"/> has none.</summary>
    public static string JoinByComma(this IEnumerable<string?>? list) => list.JoinC(", ");

    public static string JoinByCommaC(this IEnumerable<string?>? list) => list.JoinC(",");

    public static string AppendG(this string? str, string? other) => str + other;

    /// <summary>The other text comes first.</summary>
    public static string AppendToG(this string? str, string? other) => other + str;
}
