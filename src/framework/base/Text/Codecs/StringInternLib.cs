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
