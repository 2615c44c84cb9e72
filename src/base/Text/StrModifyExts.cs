/*
 * Fills placeholders in texts with the current culture. The f methods go through Fill, which
 * writes into a borrowed StringWriter unless F_NoCache is set; the f0 methods go straight to
 * Plain, which calls string.Format.
 */
using System.Globalization;

namespace MLib;

public static class StrModifyExts
{
    /// <summary>Formats into a new buffer each time instead of the thread's own.</summary>
    public static bool F_NoCache { get; set; } = PlatformImpl.RunInMSConsole || KXRuntimeOptions.Has("F_NoCache", false);

    /// <summary>
    /// One to three arguments have their own overloads, whose collection expressions reach Fill as
    /// spans, so no params array is made.
    /// </summary>
    public static string f(this string formatString, object? a) => Fill(formatString, [a]);
    public static string f(this string formatString, object? a, object? b) => Fill(formatString, [a, b]);
    public static string f(this string formatString, object? a, object? b, object? c) => Fill(formatString, [a, b, c]);

    /// <summary>Without arguments the text stays as it is, braces included.</summary>
    public static string f(this string formatString, params object?[]? objs) =>
        objs is not { Length: > 0 } ? formatString : Fill(formatString, objs);

    /// <summary>
    /// F_NoCache has no effect on the f0 methods.
    /// </summary>
    public static string f0(this string formatString, object? a) => Plain(formatString, [a]);
    public static string f0(this string formatString, object? a, object? b) => Plain(formatString, [a, b]);
    public static string f0(this string formatString, object? a, object? b, object? c) => Plain(formatString, [a, b, c]);
    /// <summary>
    /// An empty or null array returns the text untouched, so "{{x}}" keeps both pairs of braces;
    /// with one argument it would become "{x}".
    /// </summary>
    public static string f0(this string formatString, params object?[]? objs) =>
        objs is not { Length: > 0 } ? formatString : Plain(formatString, objs);

    private static string Fill(string format, ReadOnlySpan<object?> args)
    {
        if (F_NoCache)
            return Plain(format, args);
        // The writer must go back through ReturnAndFree, which also yields the text.
        var writer = StringWriterThreadStatic.Allocate();
        writer.GetStringBuilder().AppendFormat(CultureInfo.CurrentCulture, format, args);
        return StringWriterThreadStatic.ReturnAndFree(writer);
    }

    private static string Plain(string format, ReadOnlySpan<object?> args) =>
        string.Format(CultureInfo.CurrentCulture, format, args);
}
