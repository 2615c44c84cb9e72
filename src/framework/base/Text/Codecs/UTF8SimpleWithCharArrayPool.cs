using System.Text;

namespace MLib;

/// <summary>As <see cref="UTF8Simple"/>, reading in one pass: the characters are made in a rented array.</summary>
public sealed class UTF8SimpleWithCharArrayPool()
    : SystemStrCodec<UTF8SimpleWithCharArrayPool>(Encoding.UTF8, word: false, "快编码X")
{
    public override string GetString(byte[] bytes, int index, int count, object? state) =>
        CharSpanStringPoolUtils.ToStrByPool(bytes, index, count, Encoding.UTF8);
}
