using System.Diagnostics.CodeAnalysis;
using System.Globalization;

namespace MLib;

/// <summary>Texts from texts: filled in, joined, cleaned.</summary>
public static partial class StrModifyExts
{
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
}
