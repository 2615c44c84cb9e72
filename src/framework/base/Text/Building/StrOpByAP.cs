namespace MLib;

/// <summary>Puts texts together; only the result is allocated. A null text is nothing.</summary>
public static class StrOpByAP
{
    /// <summary>
    /// Joins two parts of a path with one separator. When both kinds occur in it, the first one wins: c:\x and y/z are c:\x\y\z.
    /// </summary>
    public static string SubByAP(this string folder, string sub)
    {
        if (folder.Length == 0 || sub.Length == 0)
            return folder + sub;
        var path = (IsSeparator(folder[^1]), IsSeparator(sub[0])) switch
        {
            (true, true) => string.Concat(folder, sub.AsSpan(1)),
            (false, false) => $"{folder}/{sub}",
            _ => folder + sub,
        };
        var first = path.AsSpan().IndexOfAny('/', '\\');
        return path[first] == '/' ? path.Replace('\\', '/') : path.Replace('/', '\\');
    }

    public static string AddByAP(this string? first, string? second) => string.Concat(first, second);
    public static string AddByAP(this string? s1, string? s2, string? s3) => string.Concat(s1, s2, s3);

    public static string AddByAP(this string? first, string?[] second)
    {
        var sb = new StringBuilderByAP("AddByAP", first);
        foreach (var one in second)
            sb.Append(one);
        return sb.ToStringAndDispose();
    }

    /// <param name="pl">Holds texts.</param>
    public static string CombineByAP(this KXPooledList pl) => string.Join("", pl.AsSpan());

    public static string JoinByAP(this KXPooledListT<string> pl, string? split) => string.Join(split, pl.TheList.AsSpan());
    public static string JoinByAP(this string?[] pl, string? split) => string.Join(split, pl);
    public static string JoinByAP(this string?[] pl, char split) => string.Join(split, pl);
    public static string JoinByAP(this IEnumerable<string?> pl, string? split) => string.Join(split, pl);
    public static string JoinByAP(this List<string> pl, char split) => string.Join(split, pl);

    public static string JoinByAPAndDispose(this ref KXPooledListT<string> pl, string? split)
    {
        var text = pl.JoinByAP(split);
        pl.Dispose();
        return text;
    }

    private static bool IsSeparator(char c) => c is '/' or '\\';
}
