/*
 * Null-tolerant tests on strings, written as extension methods so that a null text gives an answer
 * instead of an exception.
 */
using System.Diagnostics.CodeAnalysis;

namespace MLib;

public static class StrReadExt
{
    /// <summary>There is something to read: neither null nor only white space.</summary>
    public static bool Visible([NotNullWhen(true)] this string? msg) => !string.IsNullOrWhiteSpace(msg);

    /// <summary>
    /// The exact opposite of Visible: true for null, "" and "  ".
    /// </summary>
    public static bool InVisible([NotNullWhen(false)] this string? msg) => string.IsNullOrWhiteSpace(msg);

    /// <summary>
    /// Ordinal, so case and culture count for nothing special: "Abc" doesn't start with "ab". An
    /// empty b matches any text but null.
    /// </summary>
    public static bool StartsWithG([NotNullWhen(true)] this string? a, string? b) =>
        a is not null && b is not null && a.StartsWith(b, StringComparison.Ordinal);

    public static bool StartsWithG([NotNullWhen(true)] this string? a, char b) => a is not null && a.StartsWith(b);

    public static bool EndsWithG([NotNullWhen(true)] this string? a, string? b) =>
        a is not null && b is not null && a.EndsWith(b, StringComparison.Ordinal);

    public static bool EndsWithG([NotNullWhen(true)] this string? a, char b) => a is not null && a.EndsWith(b);
}
