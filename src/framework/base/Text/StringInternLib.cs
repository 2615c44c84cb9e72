using System.Buffers.Binary;

namespace MLib;

/// <summary>
/// The texts that a stored table repeats. Where one of them would stand there is its place in the list, in 1 to 5 bytes
/// that can't be a text: an odd number of them among 16-bit units, a zero in front among UTF-8.
/// </summary>
public sealed class StringInternLib
{
    /// <summary>Stands for an index or a size when the text isn't in the list.</summary>
    public const int Missing = -1;

    private readonly List<string> strList;
    private Dictionary<string, int>? indexDict;

    /// <param name="strArray">Kept, not copied.</param>
    /// <param name="deserOnly">Saves the dictionary that writing needs.</param>
    public StringInternLib(List<string> strArray, bool deserOnly)
    {
        strList = strArray;
        if (deserOnly)
            return;
        indexDict = new(strArray.Count);
        for (var i = 0; i < strArray.Count; i++)
            indexDict.TryAdd(strArray[i], i);
    }

    public string GetStr(int index) =>
        index < strList.Count ? strList[index] : throw new Exception($"统一字符串损坏[{index}>={strList.Count}]");

    public int GetIndex(string str)
    {
        Mini.ThrowIfTrue(indexDict is null, "程序编写错误RawEncodingInternInfo构造时仅仅支持反序列化");
        return indexDict.GetValueOrDefault(str, Missing);
    }

    /// <param name="word">As <see cref="IStrForm.Word"/>.</param>
    public static int IndexLen(int index, bool word) => (word, index) switch
    {
        (_, Missing) => Missing,
        (true, <= 0xFF) => 1,
        (true, <= 0xFFFFFF) => 3,
        (false, <= 0xFF) => 2,
        (false, <= 0xFFFF) => 3,
        (false, <= 0xFFFFFF) => 4,
        _ => 5,
    };

    public int TryGetByteCount(string str, bool word) => IndexLen(GetIndex(str), word);

    public int TryGetBytes(string str, byte[] bytes, int byteIndex, int shouldSize, bool word)
    {
        var index = GetIndex(str);
        if (index == Missing)
            return Missing;
        var size = IndexLen(index, word);
        if (size != shouldSize)
            throw new Exception($"编程错误：TryGetBytes中的ShouldSize不正确[{str}][{shouldSize}!={size}]");
        // The zero in front, the index and a zero behind it, of which each form takes its part.
        Span<byte> form = stackalloc byte[6];
        form.Clear();
        BinaryPrimitives.WriteInt32LittleEndian(form[1..], index);
        form.Slice(word ? 1 : 0, size).CopyTo(bytes.AsSpan(byteIndex));
        return size;
    }

    /// <summary>Null when the bytes are a text.</summary>
    public string? TryGetString(byte[] bytes, int index, int count, bool word)
    {
        var form = bytes.AsSpan(index, count);
        if (word ? count % 2 == 0 : count < 2 || form[0] != 0)
            return null;
        if (!word)
            form = form[1..];
        var place = 0;
        for (var i = Math.Min(form.Length, sizeof(int)) - 1; i >= 0; i--)
            place = place << 8 | form[i];
        return (uint)place < (uint)strList.Count
            ? strList[place]
            : throw new Exception($"反序列化失败：统一字符串索引不正确[{place} VS {strList.Count}]");
    }

    /// <param name="keepStrList">Otherwise the list is emptied, which is the one that the caller gave.</param>
    public void Dispose(bool keepStrList)
    {
        if (!keepStrList)
            strList.Clear();
        indexDict = null;
    }
}

/// <summary>
/// Writes texts through another codec and counts them. Those that the run's <see cref="StringInternLib"/> holds are
/// written as their short index instead, and not counted.
/// </summary>
public sealed class StrSerCountDecor(ISimpleStrSer tail) : ISimpleStrSer
{
    public enum SerTypeEnum
    {
        RAW = 1,
        UTF16 = 2,
        UTF8 = 3,
    }

    public int SerByteCount { get; private set; }
    public int SerStrCount { get; private set; }

    public bool Word => tail.Word;
    public string Info => tail.Info;
    public string InfoEx => "写串数[{0:N0}] {1:N0}字节".f(SerStrCount, SerByteCount);

    public SerTypeEnum SerType => tail switch
    {
        UTF8Simple or UTF8SimpleWithCharArrayPool => SerTypeEnum.UTF8,
        UTF16Simple => SerTypeEnum.UTF16,
        RawEncoding => SerTypeEnum.RAW,
        SafeRawSer raw => raw.FailBackToSystem ? SerTypeEnum.UTF16 : SerTypeEnum.RAW,
        _ => throw new Exception($"未知的SerType: {tail.GetType()}"),
    };

    public StrSerCountDecor Reset()
    {
        SerByteCount = SerStrCount = 0;
        return this;
    }

    public int GetByteCount(string str, object? state)
    {
        if (state is not StringInternLib lib)
            return tail.GetByteCount(str, state);
        var indexSize = lib.TryGetByteCount(str, Word);
        if (indexSize != StringInternLib.Missing)
            return indexSize;
        Mini.ThrowIfTrue(!Word && str is ['\0', _, ..], "字符串以U+0000开头，读取时会被当作统一字符串的索引");
        return tail.GetByteCount(str, state);
    }

    public int GetBytes(string str, byte[] bytes, int byteIndex, int shouldSize, object? state)
    {
        if (state is StringInternLib lib
            && lib.TryGetBytes(str, bytes, byteIndex, shouldSize, Word) is var written and not StringInternLib.Missing)
            return written;
        tail.GetBytes(str, bytes, byteIndex, shouldSize, state);
        SerByteCount += shouldSize;
        SerStrCount++;
        return shouldSize;
    }

    /// <summary>
    /// Writes a text without asking for its size first, which costs UTF-8 as much again. For runs without a table.
    /// </summary>
    /// <param name="bytes">Has room for three bytes a character.</param>
    public int GetBytes(string str, byte[] bytes, int byteIndex)
    {
        var written = tail.GetBytes(str, bytes, byteIndex, Word ? str.Length * sizeof(char) : 0, null);
        SerByteCount += written;
        SerStrCount++;
        return written;
    }
}

/// <summary>Reads what a <see cref="StrSerCountDecor"/> wrote, and counts texts and indexes.</summary>
public sealed class StrDeSerCountDecor(ISimpleStrDeSer tail) : ISimpleStrDeSer
{
    public int DeSerByteCount { get; private set; }
    public int DeSerStrCount { get; private set; }

    /// <summary>The bytes of texts that came as an index.</summary>
    public int DeSerByteCountS { get; private set; }

    /// <inheritdoc cref="DeSerByteCountS"/>
    public int DeSerStrCountS { get; private set; }

    public bool Word => tail.Word;
    public bool IsUtf8 { get; } = tail is UTF8Simple or UTF8SimpleWithCharArrayPool;
    public string Info => tail.Info;

    public string InfoEx => DeSerStrCountS < 1
        ? "字符串[{0:N0}个 {1:N0}字节]".f(DeSerStrCount, DeSerByteCount)
        : "字符串[{0:N0}个 {1:N0}字节] 索引串[{2:N0} {3:N0}字节]"
            .f(DeSerStrCount, DeSerByteCount, DeSerStrCountS, DeSerByteCountS);

    public StrDeSerCountDecor Reset()
    {
        DeSerByteCount = DeSerStrCount = DeSerByteCountS = DeSerStrCountS = 0;
        return this;
    }

    /// <summary>Counts a text that somebody else read.</summary>
    public void Count(int bytes)
    {
        DeSerByteCount += bytes;
        DeSerStrCount++;
    }

    public string GetString(byte[] bytes, int index, int count, object? state)
    {
        if (state is StringInternLib lib && lib.TryGetString(bytes, index, count, Word) is { } interned)
        {
            DeSerByteCountS += count;
            DeSerStrCountS++;
            return interned;
        }
        Count(count);
        return tail.GetString(bytes, index, count, state);
    }
}
