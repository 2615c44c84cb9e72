using System.Runtime.InteropServices;

namespace MLib;

/// <summary>Copies the 16-bit units of a text as they are, low byte first; even those that are no characters survive.</summary>
internal sealed class RawEncoding : SingletonI<RawEncoding, ISimpelEncoding>, ISimpelEncoding
{
    public bool Word => true;
    public string Info => "快编码✓";

    public int GetByteCount(string str, object? state) => str.Length * sizeof(char);

    public int GetBytes(string str, byte[] bytes, int byteIndex, int shouldSize, object? state)
    {
        Mini.ThrowIfFalse(shouldSize == str.Length * sizeof(char), "编程错误：GetBytes的理论值不是StrLen*2");
        MemoryMarshal.AsBytes(str.AsSpan()).CopyTo(bytes.AsSpan(byteIndex));
        return shouldSize;
    }

    public string GetString(byte[] bytes, int index, int count, object? state) =>
        CodeFix.CreateString(bytes, index, count);
}
