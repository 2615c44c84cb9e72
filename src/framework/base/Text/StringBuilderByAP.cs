using System.Diagnostics.CodeAnalysis;
using System.Globalization;
using System.Text;

namespace MLib;

/// <summary>
/// Builds a text in rented characters, so that only the text is allocated. One variable holds the builder, passed by
/// reference; <see cref="ToStringAndDispose"/>, <see cref="GetBytesAndDispose"/> or <see cref="Dispose"/> is its end.
/// </summary>
public struct StringBuilderByAP : IDisposable
{
    // Room for most texts: growing costs more than a longer array.
    private const int SmallestCap = 256;
    private const int LongestInt = 11;

    /// <summary>Who holds the array, as <see cref="KXBufferPool{T}"/> counts it.</summary>
    public readonly string Owner;

    private char[]? buffer;
    private int length;

    public StringBuilderByAP(int maxCap, string owner)
    {
        Owner = owner;
        buffer = KXCharBufferPool.Rent(owner, Math.Max(maxCap, SmallestCap));
    }

    public StringBuilderByAP(string owner, string? str) : this(str?.Length ?? 0, owner) => Append(str);

    public static StringBuilderByAP Create(string Owner) => new(0, Owner);

    public readonly int Length => length;

    /// <summary>The array itself, which is longer than the text; the next piece can replace it.</summary>
    public readonly char[]? Buffer => buffer;

    private readonly Span<char> Text =>
        buffer is null ? throw new AppCodeBugException("程序编写错误:StringBuilderByAP()不可以使用") : new(buffer, 0, length);

    [MemberNotNull(nameof(buffer))]
    public void Ensure(int added)
    {
        if (buffer is null || buffer.Length - length < added)
            Grow(added);
    }

    public void Append(char c)
    {
        Ensure(1);
        buffer[length++] = c;
    }

    /// <summary>For strings and arrays too; null is nothing.</summary>
    public void Append(ReadOnlySpan<char> text)
    {
        if (!text.TryCopyTo(buffer.AsSpan(length)))
        {
            Grow(text.Length);
            text.CopyTo(buffer.AsSpan(length));
        }
        length += text.Length;
    }

    public void Append(char[] ca, int offet, int size) => Append(ca.AsSpan(offet, size));

    /// <summary>The text from an index on.</summary>
    public void Append(string? str, int index) => Append(str.AsSpan(index));

    public void Write(string? str) => Append(str);

    public void Write(int i)
    {
        Ensure(LongestInt);
        i.TryFormat(buffer.AsSpan(length), out var written, default, CultureInfo.InvariantCulture);
        length += written;
    }

    /// <summary>As the value of a field in a web form.</summary>
    public void AppendURLEncoded(ReadOnlySpan<char> text) => AppendURLEncoded(text, UrlEscaping.Form, upperCase: false);

    public void AppendURLEncoded(char[] data, int offset, int size) => AppendURLEncoded(data.AsSpan(offset, size));

    internal void AppendURLEncoded(ReadOnlySpan<char> text, UrlEscaping escaping, bool upperCase)
    {
        Ensure(text.Length);
        var utf8 = KXByteBufferPool.Rent("AppendURLEncoded", Encoding.UTF8.GetMaxByteCount(text.Length));
        var bytes = utf8.AsSpan(0, Encoding.UTF8.GetBytes(text, utf8));
        Ensure(escaping.SizeOf(bytes));
        length += escaping.Escape(bytes, buffer.AsSpan(length), upperCase);
        KXByteBufferPool.Return("AppendURLEncoded", utf8, clear: true);
    }

    public readonly int IndexOf(char a) => Text.IndexOf(a);
    public readonly bool Has(char a) => Text.Contains(a);
    public readonly void Replace(char a, char b) => Text.Replace(a, b);

    public readonly string ToStringG() => new(Text);

    public string ToStringAndDispose()
    {
        var text = ToStringG();
        Dispose();
        return text;
    }

    /// <summary>The text in an encoding, in bytes that are the caller's.</summary>
    public BufferFromPool GetBytesAndDispose(string owner, Encoding enc)
    {
        var text = buffer.AsSpan(0, length);
        var bytes = BufferFromPool.Rent(owner, enc.GetByteCount(text), sizeSet: true);
        enc.GetBytes(text, bytes.Used);
        Dispose();
        return bytes;
    }

    public void Dispose()
    {
        if (buffer is null)
            return;
        Text.Clear();
        KXCharBufferPool.Return(Owner, ref buffer, clear: false);
        length = 0;
    }

    [MemberNotNull(nameof(buffer))]
    private void Grow(int added)
    {
        var old = Text;
        var larger = KXCharBufferPool.Rent(Owner, Math.Max(checked(length + added), buffer!.Length * 2));
        old.CopyTo(larger);
        old.Clear();
        KXCharBufferPool.Return(Owner, buffer, clear: false);
        buffer = larger;
    }
}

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
