using System.Diagnostics.CodeAnalysis;
using System.Text.RegularExpressions;

namespace MLib;

public static partial class StrModifyExts
{
    public static void times(this int count, Action fn)
    {
        for (var i = 0; i < count; i++)
            fn();
    }

    /// <summary>Lowers the first letter if it is an English one.</summary>
    [return: NotNullIfNotNull(nameof(str))]
    public static string? LowerBeginLetter(this string? str) =>
        str is [>= 'A' and <= 'Z', ..] ? $"{str[0].ToLowerEng()}{str.AsSpan(1)}" : str;

    /// <summary>Removes what stands in a stack trace for files that aren't known.</summary>
    [return: NotNullIfNotNull(nameof(str))]
    public static string? Remove0000InStackTrace(this string? str) => str?
        .Replace(" (at <00000000000000000000000000000000>:0)", "", StringComparison.Ordinal)
        .Replace(" [0x00000] in <00000000000000000000000000000000>:0", "", StringComparison.Ordinal);

    public static string RemoveEmptyLine(this string subjectString) => EmptyLines().Replace(subjectString, "");

    /// <summary>Removes what the system doesn't allow in the name of a file.</summary>
    [return: NotNullIfNotNull(nameof(fileName))]
    public static string? RemoveForFileName(this string? fileName) =>
        fileName.Visible() ? string.Concat(fileName.Split(Path.GetInvalidFileNameChars())) : fileName;

    public static string ReplaceByRegEx(this string str, string regex, string repl) => Regex.Replace(str, regex, repl);

    /// <summary>Removes all white space, in the middle too.</summary>
    [return: NotNullIfNotNull(nameof(str))]
    public static string? RemoveAllEmpty(this string? str) => str is null ? null : WhiteSpace().Replace(str, "");

    [return: NotNullIfNotNull(nameof(str))]
    public static string? TrimUnicodeBOM(this string? str) => str?.Trim('\uFEFF');

    [GeneratedRegex(@"^\s+$[\r\n]*", RegexOptions.Multiline)]
    private static partial Regex EmptyLines();

    [GeneratedRegex(@"\s+")]
    private static partial Regex WhiteSpace();
}
