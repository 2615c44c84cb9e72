using System.Text;

namespace MLib;

public static class StringExtsH
{
    public static string AddG(this string? s1, string? s2) => string.Concat(s1, s2);
    public static string AddG(this string? s1, string? s2, string? s3) => string.Concat(s1, s2, s3);

    /// <summary>Numbers are written the same under every culture.</summary>
    public static string AddG(this string? first, params object?[] str)
    {
        var writer = StringWriterThreadStatic.Allocate();
        writer.Write(first);
        foreach (var one in str)
            writer.Write(one);
        return StringWriterThreadStatic.ReturnAndFree(writer);
    }

    /// <summary>Builds in the caller's builder, whose old content goes; values are written as their type does by itself.</summary>
    public static string AddG(this string? first, StringBuilder sb, params object?[] str)
    {
        sb.Clear().Append(first);
        foreach (var one in str)
            sb.Append(one);
        return sb.ToString();
    }

    public static string JoinGEx(this IEnumerable<string?> strs, string? s) => string.Join(s, strs);
    public static string JoinGEx(this IEnumerable<string?> strs, StringBuilder sb, string? s) =>
        sb.Clear().AppendJoin(s, strs).ToString();
}
