namespace MLib;

public static class StrUtils
{
    /// <summary>The string that all equal texts share.</summary>
    public static string InterG(this string value) => SharedTexts.Get(value);

    /// <summary>How many characters two texts begin with in common.</summary>
    public static int FindCommonLen(string? a, string? b, int max) => Math.Min(a.AsSpan().CommonPrefixLength(b), max);

    /// <summary>The length of the beginning that all texts share; 0 when there is nothing to compare.</summary>
    public static int FindCommonLen(params string[] strs) =>
        strs.Length < 2 ? 0 : strs.Skip(1).Aggregate(int.MaxValue, (common, one) => FindCommonLen(strs[0], one, common));

    /// <summary>What all texts begin with, and the rest of each.</summary>
    public static (string Common, string[] Rests) FindCommon(params string[] strs)
    {
        var length = FindCommonLen(strs);
        return (strs[0][..length], [.. strs.Select(one => one[length..])]);
    }
}
