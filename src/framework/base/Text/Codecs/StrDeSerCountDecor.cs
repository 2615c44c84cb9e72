/*
 * Stands in front of another reader and sorts what comes in: with a StringInternLib as state, an
 * index is resolved from its list, and the rest goes to the inner codec. The two kinds have
 * separate counters, which add up until Reset.
 */
namespace MLib;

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
        // Null means an ordinary text. With 16-bit units, 3 bytes are an index and 4 are a text;
        // an index outside the list throws.
        if (state is StringInternLib lib && lib.TryGetString(bytes, index, count, Word) is { } interned)
        {
            // Adds the size of the stored index, not that of the text it stands for.
            DeSerByteCountS += count;
            DeSerStrCountS++;
            return interned;
        }
        Count(count);
        return tail.GetString(bytes, index, count, state);
    }
}
