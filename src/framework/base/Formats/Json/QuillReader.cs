using System.Buffers;
using System.Collections;
using System.Globalization;

namespace MLib;

/// <summary>
/// Reads JSON as hash tables, lists, strings, doubles and booleans. Commas may be missing or too many; whatever else isn't
/// JSON is a <see cref="FormatException"/>, and <see cref="Index"/> tells where.
/// </summary>
internal ref struct QuillReader
{
    /// <summary>Each level takes stack, and nobody can catch that there is none left.</summary>
    public const int MaxDepth = 512;

    private const char End = '\0';
    private static readonly SearchValues<char> quoteOrBackslash = SearchValues.Create("\"\\");
    private static readonly object isTrue = true;
    private static readonly object isFalse = false;

    // What is in memory: the whole text, or a part of a stream that begins after so many characters.
    private ReadOnlySpan<char> text;
    private readonly TextWindow? stream;
    private int passed;
    private int at;
    private int depth;

    public QuillReader(ReadOnlySpan<char> text) => this.text = text;
    public QuillReader(TextWindow stream) => this.stream = stream;

    /// <summary>Arrays become a <see cref="List{T}"/> of objects instead of an <see cref="ArrayList"/>.</summary>
    public bool UseList { get; init; }

    /// <summary>Half a character that is written as an escape, without its other half, fails.</summary>
    public bool WholeCharacters { get; init; }

    public readonly int Index => passed + at;

    /// <summary>The text is JSON so far, but the number or escape that begins here can't be one.</summary>
    public bool IsConverting { get; private set; }

    public object? ReadValue()
    {
        var start = Index;
        switch (Next())
        {
            case '"':
                return ReadString();
            case '{':
                return ReadObject();
            case '[':
                return ReadArray();
            case '-' or (>= '0' and <= '9'):
                return ReadNumber();
            case 't' when Skip("true"):
                return isTrue;
            case 'f' when Skip("false"):
                return isFalse;
            case 'n' when Skip("null"):
                return null;
            default:
                at = start - passed;
                throw new FormatException("parseValue，TOKEN_NONE");
        }
    }

    /// <summary>An array of nothing but strings.</summary>
    public void ReadStrings(List<object> strings)
    {
        if (Next() != '[')
            throw new FormatException("parseValueStringArray.非法TOKEN");
        at++;
        while (true)
            switch (Next())
            {
                case '"':
                    strings.Add(ReadString());
                    break;
                case ',':
                    at++;
                    break;
                case ']':
                    return;
                case End:
                    throw new FormatException("parseStringArray.TOKEN_NONE");
                default:
                    throw new FormatException("parseStringArray.非法TOKEN");
            }
    }

    private Hashtable ReadObject()
    {
        Enter();
        var members = new Hashtable();
        while (true)
            switch (Next())
            {
                case '"':
                    var name = ReadString();
                    if (Next() != ':')
                        throw new FormatException("QuillJSONV2.TOKEN_COLON");
                    at++;
                    members[name] = ReadValue();
                    break;
                case ',':
                    at++;
                    break;
                case '}':
                    Leave();
                    return members;
                default:
                    throw new FormatException("parseObject.TokenNone");
            }
    }

    private IList ReadArray()
    {
        Enter();
        IList items = UseList ? new List<object?>() : new ArrayList();
        while (true)
            switch (Next())
            {
                case ',':
                    at++;
                    break;
                case ']':
                    Leave();
                    return items;
                case End:
                    throw new FormatException("parseArray,TOKEN_NONE");
                default:
                    items.Add(ReadValue());
                    break;
            }
    }

    private void Enter()
    {
        if (++depth > MaxDepth)
            throw new FormatException("嵌套太深");
        at++;
    }

    private void Leave()
    {
        depth--;
        at++;
    }

    private string ReadString()
    {
        at++;
        var rest = text[at..];
        var plain = rest.IndexOfAny(quoteOrBackslash);
        if (plain < 0 || rest[plain] != '"')
            return ReadStringInPieces();
        at += plain + 1;
        return new string(rest[..plain]);
    }

    /// <summary>For a string that has escapes or goes on behind what is in memory.</summary>
    private string ReadStringInPieces()
    {
        var result = StringBuilderByAP.Create("QuillJsonV2PS");
        try
        {
            while (Has(1))
            {
                var rest = text[at..];
                var plain = rest.IndexOfAny(quoteOrBackslash);
                if (plain < 0)
                    plain = rest.Length;
                result.Append(rest[..plain]);
                at += plain;
                if (plain == rest.Length)
                    continue;
                at++;
                if (rest[plain] == '"')
                    return Checked(result.ToStringG());
                ReadEscape(ref result);
            }
            throw new FormatException("parseString2出错，数据不全位置1");
        }
        finally
        {
            result.Dispose();
        }
    }

    private string Checked(string read)
    {
        IsConverting = WholeCharacters;
        for (var i = 0; WholeCharacters && i < read.Length; i++)
        {
            if (char.IsSurrogatePair(read, i))
                i++;
            else if (char.IsSurrogate(read[i]))
                throw new FormatException("parseString2出错，半个字符");
        }
        IsConverting = false;
        return read;
    }

    /// <summary>What follows a backslash. An escape that JSON doesn't know stands for nothing.</summary>
    private void ReadEscape(ref StringBuilderByAP result)
    {
        if (!Has(1))
            throw new FormatException("解析字符串，\\后面没有内容了。");
        char? meant = text[at++] switch
        {
            'b' => '\b',
            'f' => '\f',
            'n' => '\n',
            'r' => '\r',
            't' => '\t',
            'u' => ReadUnit(),
            var c and ('"' or '\\' or '/') => c,
            _ => null,
        };
        if (meant is { } known)
            result.Append(known);
    }

    private char ReadUnit()
    {
        if (!Has(4))
            throw new FormatException("parseString2出错，数据不全位置2");
        IsConverting = true;
        var unit = ushort.Parse(text.Slice(at, 4), NumberStyles.HexNumber, CultureInfo.InvariantCulture);
        IsConverting = false;
        at += 4;
        return (char)unit;
    }

    private double ReadNumber()
    {
        int length;
        do
            length = QuillNumber.Length(text[at..]);
        while (at + length == text.Length && More());
        IsConverting = true;
        var number = QuillNumber.Read(text.Slice(at, length));
        IsConverting = false;
        at += length;
        return number;
    }

    private bool Skip(string literal)
    {
        if (!Has(literal.Length) || !text[at..].StartsWith(literal))
            return false;
        at += literal.Length;
        return true;
    }

    /// <summary>The next character that isn't blank; it stays the next one.</summary>
    private char Next()
    {
        while (at < text.Length || More())
        {
            var c = text[at];
            if (c is not (' ' or '\n' or '\r' or '\t'))
                return c;
            at++;
        }
        return End;
    }

    private bool Has(int count)
    {
        while (text.Length - at < count)
            if (!More())
                return false;
        return true;
    }

    /// <summary>Puts more of a stream behind what is left.</summary>
    private bool More()
    {
        if (stream is null)
            return false;
        var left = text.Length - at;
        passed += at;
        at = 0;
        text = stream.ReadOn(left);
        return text.Length > left;
    }
}

/// <summary>A stream of text of which only a part is in memory.</summary>
/// <param name="copy">Gets everything that is read.</param>
internal sealed class TextWindow(TextReader source, TextWriter? copy) : IDisposable
{
    private const string Owner = "QuillJsonV2FB";
    private const int SmallestBuffer = 65536;

    private char[]? buffer;
    private int size;

    /// <summary>The last characters of what was there before, and those that come next. None come at the end.</summary>
    public ReadOnlySpan<char> ReadOn(int kept)
    {
        var old = buffer;
        if (buffer is null || buffer.Length / 2 < kept)
            buffer = KXCharBufferPool.Rent(Owner, Math.Max(kept * 2, SmallestBuffer));
        old.AsSpan(size - kept, kept).CopyTo(buffer);
        if (old is not null && old != buffer)
            KXCharBufferPool.Return(Owner, old, clear: true);

        var added = source.Read(buffer, kept, buffer.Length - kept);
        copy?.Write(buffer, kept, added);
        size = kept + added;
        return buffer.AsSpan(0, size);
    }

    public void Dispose()
    {
        if (buffer is not null)
            KXCharBufferPool.Return(Owner, ref buffer, clear: true);
    }
}
