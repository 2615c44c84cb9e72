using System.Security.Cryptography;

namespace MLib;

// In rented arrays. What replaces its argument leaves it alone when it fails.
public sealed partial class TDES
{
    public void Encrypt(ref BufferFromPool data) => Replace(ref data, Encrypt(data.Owner, data.ToSpan()));
    public void Decrypt(ref BufferFromPool message) => Replace(ref message, Decrypt(message.Owner, message.ToSpan()));

    public byte[] Decrypt(BufferFromPool message, int offset) => Decrypt(message.ToSpan()[offset..]);

    /// <param name="lengthHit">About how much the stream has.</param>
    public BufferFromPool Encrypt(string owner, Stream stream, int lengthHit) =>
        Transform(owner, stream, Provider().CreateEncryptor(), lengthHit);

    /// <inheritdoc cref="Encrypt(string, Stream, int)"/>
    public BufferFromPool DecryptToPooledBuf(string owner, Stream stream, int lengthHit) =>
        Transform(owner, stream, Provider().CreateDecryptor(), lengthHit);

    public BufferFromPool DecryptToPooledBuf(string owner, byte[] message, int offset, int length) =>
        Decrypt(owner, message.AsSpan(offset, length));

    public BufferFromPool DecryptToPooledBuf(string owner, BufferFromPool message, int offset, int len)
    {
        Mini.ThrowIfFalse(offset >= 0 && len >= 0 && len <= message.Size - offset, "MW程序编写错误：DecryptToPooledBuf越界");
        return Decrypt(owner, message.ToSpan().Slice(offset, len));
    }

    private BufferFromPool Encrypt(string owner, ReadOnlySpan<byte> data)
    {
        var cipher = Provider();
        var result = BufferFromPool.Rent(owner, cipher.GetCiphertextLengthEcb(data.Length, PaddingMode.PKCS7));
        result.Size = cipher.EncryptEcb(data, result.Data, PaddingMode.PKCS7);
        return result;
    }

    /// <param name="room">Free space wanted behind the plain bytes.</param>
    private BufferFromPool Decrypt(string owner, ReadOnlySpan<byte> message, int room = 0)
    {
        var cipher = Provider();
        var result = BufferFromPool.Rent(owner, message.Length + room);
        try
        {
            result.Size = cipher.DecryptEcb(message, result.Data, PaddingMode.PKCS7);
            return result;
        }
        catch
        {
            result.Return();
            throw;
        }
    }

    private static BufferFromPool Transform(string owner, Stream source, ICryptoTransform transform, int lengthHit)
    {
        using var result = new KXPooledMemStream(Math.Max(lengthHit, 1024), autoTakeOutWhenDispose: false, owner);
        Transform(source, transform, result);
        return result.TakeOut();
    }

    private static void Transform(Stream source, ICryptoTransform transform, Stream destination)
    {
        using (transform)
        using (var transformed = new CryptoStream(source, transform, CryptoStreamMode.Read, leaveOpen: true))
            transformed.DumpToByAP(destination);
    }

    private static void Replace(ref BufferFromPool old, BufferFromPool by)
    {
        old.Return();
        old = by;
    }
}
