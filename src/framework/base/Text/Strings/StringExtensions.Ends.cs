using System.Diagnostics.CodeAnalysis;
using System.Globalization;

namespace MLib;

public static partial class StringExtensions
{
    // Case is ignored as the invariant culture sees it.

    private static readonly CompareInfo invariant = CultureInfo.InvariantCulture.CompareInfo;

    public static bool StartsWithIgnoreCase(this string val, string prefix)
    {
        ThrowIfNull(val, nameof(val));
        ThrowIfNull(prefix, nameof(prefix));
        return invariant.IsPrefix(val, prefix, CompareOptions.IgnoreCase);
    }

    public static bool StartsWithIgnoreCaseG(this string val, string prefix) => val.StartsWithIgnoreCase(prefix);

    public static bool EndsWithIgnoreCase(this string val, string suffix)
    {
        ThrowIfNull(val, nameof(val));
        ThrowIfNull(suffix, nameof(suffix));
        return invariant.IsSuffix(val, suffix, CompareOptions.IgnoreCase);
    }

    public static bool DoesNotStartWith(this string? val, string? prefix) =>
        val is null || prefix is null || !invariant.IsPrefix(val, prefix);

    public static bool DoesNotEndWith(this string? val, string? suffix) =>
        val is null || suffix is null || !invariant.IsSuffix(val, suffix);

    [return: NotNullIfNotNull(nameof(val))]
    public static string? RemovePrefix(this string? val, string prefix, bool ignoreCase = true) =>
        val.NotEmpty() && HasPrefix(val, prefix, ignoreCase, out var length) ? val[length..] : val;

    /// <summary>Null, not the text, when it doesn't end so.</summary>
    public static string? RemoveSuffix(this string? val, string suffix, bool ignoreCase = true) =>
        val.NotEmpty() && HasSuffix(val, suffix, ignoreCase, out var length) ? val[..^length] : null;

    /// <summary>The empty text stays empty.</summary>
    [return: NotNullIfNotNull(nameof(val))]
    public static string? AppendSuffixIfMissing(this string? val, string suffix, bool ignoreCase = true) =>
        val.NullOrEmpty() || HasSuffix(val, suffix, ignoreCase, out _) ? val : val + suffix;

    /// <inheritdoc cref="AppendSuffixIfMissing"/>
    [return: NotNullIfNotNull(nameof(val))]
    public static string? AppendPrefixIfMissing(this string? val, string prefix, bool ignoreCase = true) =>
        val.NullOrEmpty() || HasPrefix(val, prefix, ignoreCase, out _) ? val : prefix + val;

    /// <param name="length">Of what was found, which may be written with more or fewer characters.</param>
    private static bool HasPrefix(string val, string prefix, bool ignoreCase, out int length)
    {
        if (ignoreCase)
            return invariant.IsPrefix(val, prefix, CompareOptions.IgnoreCase, out length);
        length = prefix.Length;
        return val.StartsWithG(prefix);
    }

    /// <inheritdoc cref="HasPrefix"/>
    private static bool HasSuffix(string val, string suffix, bool ignoreCase, out int length) => ignoreCase
        ? invariant.IsSuffix(val, suffix, CompareOptions.IgnoreCase, out length)
        : CultureInfo.CurrentCulture.CompareInfo.IsSuffix(val, suffix, CompareOptions.None, out length);

    private static void ThrowIfNull([NotNull] string? text, string name)
    {
        if (text is null)
            throw new ArgumentNullException(name, name + " parameter is null");
    }
}
