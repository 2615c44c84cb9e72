using System.Buffers.Binary;

namespace MLib;

// Messages of which only the first bytes are encrypted: the length of the encrypted part, low byte first, that part, and
// the rest as it is. However long a message is, it costs no more than its head.
public sealed partial class TDES
{
    private const int LengthSize = sizeof(int);
    private const int OneK = 1024;
    private const string BadHead = "无法解密数据，数据头不对";

    public byte[] EncrytFirst1K(byte[] data) => EncrytFirst(data, OneK);
    public void EncrytFirst1K(ref BufferFromPool data) => EncrytFirst(ref data, OneK);

    public byte[] EncrytFirst(byte[] data, int firstCount)
    {
        var first = Math.Min(firstCount, data.Length);
        return PackEasyDesResult(Encrypt(data, 0, first), data, first);
    }

    public void EncrytFirst(ref BufferFromPool data, int firstCount)
    {
        var first = Math.Min(firstCount, data.Size);
        var head = Encrypt("EncrytFirst", data.ToSpan()[..first]);
        data = PackEasyDesResult(data.Owner, ref head, ref data, first);
    }

    /// <param name="data1">The encrypted part.</param>
    /// <param name="data2">Has the rest, from <paramref name="offset2"/> on.</param>
    public static byte[] PackEasyDesResult(byte[] data1, byte[] data2, int offset2)
    {
        var result = new byte[LengthSize + data1.Length + data2.Length - offset2];
        BinaryPrimitives.WriteInt32LittleEndian(result, data1.Length);
        data1.CopyTo(result, LengthSize);
        data2.AsSpan(offset2).CopyTo(result.AsSpan(LengthSize + data1.Length));
        return result;
    }

    /// <summary>Takes both over.</summary>
    /// <inheritdoc cref="PackEasyDesResult(byte[], byte[], int)"/>
    public static BufferFromPool PackEasyDesResult(string owner, ref BufferFromPool data1, ref BufferFromPool data2, int offset2)
    {
        var result = BufferFromPool.Rent(owner, LengthSize + data1.Size + data2.Size - offset2);
        result.AppendIntAsBitConverter(data1.Size);
        result.AppendAndDispose(ref data1);
        data2.Forward(offset2);
        result.AppendAndDispose(ref data2);
        return result;
    }

    public byte[] DecryptFirst(byte[] message, int offset)
    {
        var head = Head(message, offset, out var rest);
        return [.. Decrypt(head), .. rest];
    }

    public BufferFromPool DecryptFirst(string owner, BufferFromPool message, int offset)
    {
        var head = Head(message.ToSpan(), offset, out var rest);
        var result = Decrypt(owner, head, rest.Length);
        result.Append(rest);
        return result;
    }

    public void DecryptFirstAndReturnThis(ref BufferFromPool message, int offset) =>
        Replace(ref message, DecryptFirst(message.Owner, message, offset));

    /// <summary>Takes the message over.</summary>
    public DeScutDesStream CreateDecryptFirstStreamAndReturnThis(ref BufferFromPool message)
    {
        var encrypted = new InputStreamByBufferFromPool(ref message);
        try
        {
            return new(this, encrypted);
        }
        catch
        {
            encrypted.Dispose();
            throw;
        }
    }

    /// <summary>Reads the head from where a stream is.</summary>
    internal BufferFromPool DecryptHead(string owner, Stream message)
    {
        Span<byte> length = stackalloc byte[LengthSize];
        message.ReadExactly(length);
        var size = BinaryPrimitives.ReadInt32LittleEndian(length);
        Mini.ThrowIfFalse(size >= 0, BadHead);
        var head = message.ReadUpTo(owner, size);
        try
        {
            Mini.ThrowIfFalse(head.Size == size, BadHead);
            return Decrypt(owner, head.ToSpan());
        }
        finally
        {
            head.Return();
        }
    }

    private static ReadOnlySpan<byte> Head(ReadOnlySpan<byte> message, int offset, out ReadOnlySpan<byte> rest)
    {
        Mini.ThrowIfFalse(message.Length - offset >= BlockSize, "无法解密数据，数据过短");
        var size = BinaryPrimitives.ReadInt32LittleEndian(message[offset..]);
        rest = message[(offset + LengthSize)..];
        Mini.ThrowIfFalse(size >= 0 && size <= rest.Length, BadHead);
        var head = rest[..size];
        rest = rest[size..];
        return head;
    }
}
