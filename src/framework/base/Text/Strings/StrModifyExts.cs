using System.Diagnostics.CodeAnalysis;
using System.Globalization;
using System.Text.RegularExpressions;

namespace MLib;

/// <summary>Texts from texts: filled in, joined, cleaned.</summary>
public static partial class StrModifyExts
{
    private const string Indent = "    ";

    /// <summary>Formats into a new buffer each time instead of the thread's own.</summary>
    public static bool F_NoCache { get; set; } = PlatformImpl.RunInMSConsole || KXRuntimeOptions.Has("F_NoCache", false);

    public static string f(this string formatString, object? a) => Fill(formatString, [a]);
    public static string f(this string formatString, object? a, object? b) => Fill(formatString, [a, b]);
    public static string f(this string formatString, object? a, object? b, object? c) => Fill(formatString, [a, b, c]);

    /// <summary>Without arguments the text stays as it is, braces included.</summary>
    public static string f(this string formatString, params object?[]? objs) =>
        objs is not { Length: > 0 } ? formatString : Fill(formatString, objs);

    public static string f0(this string formatString, object? a) => Plain(formatString, [a]);
    public static string f0(this string formatString, object? a, object? b) => Plain(formatString, [a, b]);
    public static string f0(this string formatString, object? a, object? b, object? c) => Plain(formatString, [a, b, c]);

    /// <inheritdoc cref="f(string, object?[])"/>
    public static string f0(this string formatString, params object?[]? objs) => formatString.Eat(objs);

    /// <inheritdoc cref="f(string, object?[])"/>
    [return: NotNullIfNotNull(nameof(formatString))]
    public static string? Eat(this string? formatString, object?[]? objs) =>
        objs is not { Length: > 0 } ? formatString : Plain(formatString!, objs);

    /// <summary>With the thread's id behind it.</summary>
    public static string EatWithTID(this string format, params object?[]? args) =>
        $"{format.Eat(args)} @{Environment.CurrentManagedThreadId}";

    /// <inheritdoc cref="EatWithTID"/>
    public static string fT(this string format, params object?[]? args) => format.EatWithTID(args);

    /// <summary>With the time of day in front of it.</summary>
    public static string EatWithNow(this string formatString, params object?[]? objs) =>
        $"{Mini.NowShort} : {formatString.Eat(objs)}";

    public static string t<T>(this T obj, string format) => Plain(format, [obj]);

    private static string Fill(string format, ReadOnlySpan<object?> args)
    {
        if (F_NoCache)
            return Plain(format, args);
        var writer = StringWriterThreadStatic.Allocate();
        writer.GetStringBuilder().AppendFormat(CultureInfo.CurrentCulture, format, args);
        return StringWriterThreadStatic.ReturnAndFree(writer);
    }

    private static string Plain(string format, ReadOnlySpan<object?> args) =>
        string.Format(CultureInfo.CurrentCulture, format, args);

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

    /// <summary>Lays JSON out in lines. What isn't JSON comes out somehow, never as an error.</summary>
    public static string IndentJsonG(this string json)
    {
        var text = new StringBuilderByAP(json.Length * 2, "IndentJsonG");
        var level = 0;
        var inString = false;
        var escaped = false;
        foreach (var c in json)
        {
            if (c == '"' && !escaped)
                inString = !inString;
            escaped = c == '\\' && !escaped;
            if (inString)
            {
                text.Append(c);
                continue;
            }
            if (c is '}' or ']')
            {
                level--;
                NewLine();
            }
            text.Append(c);
            if (c is '{' or '[')
                level++;
            if (c is '{' or '[' or ',')
                NewLine();
            else if (c == ':')
                text.Append(' ');
        }
        return text.ToStringAndDispose();

        void NewLine()
        {
            text.Append(Environment.NewLine);
            for (var i = 0; i < level; i++)
                text.Append(Indent);
        }
    }
}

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
