namespace MLib;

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
