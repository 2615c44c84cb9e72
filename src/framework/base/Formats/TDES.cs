using System.Buffers.Binary;
using System.Security.Cryptography;
using System.Text;
using MLib.Files;

namespace MLib;

/// <summary>
/// The cipher of the framework's files and packets: TripleDES, each message by itself, the key made from a text. It is
/// here to read and write these formats, not for new secrets.
/// </summary>
public sealed class TDES
{
    /// <summary>Has the program's own key, as soon as there is one.</summary>
    public static readonly TDES LocalInstance = new(static () => Solo<IHasTDESLocalKey>.One?.Key);
    public static TDES I => LocalInstance;

    private const int BlockSize = 8;
    private const int LengthSize = sizeof(int);
    private const int OneK = 1024;
    private const string FileUse = "TDES";
    private const string BadHead = "无法解密数据，数据头不对";

    private readonly Func<string?>? findKey;
    private string? keyText;
    private volatile TripleDES? provider;

    public TDES() { }
    private TDES(Func<string?> findKey) => this.findKey = findKey;

    public static TDES Create(string key)
    {
        var tdes = new TDES();
        tdes.Init(key);
        return tdes;
    }

    /// <summary>Not while others use the cipher.</summary>
    public void Init(string key)
    {
        if (keyText is not null && keyText != key)
            Mini.Warn("TDes密钥变更");
        // Two keys: the third round has the first one again.
        var digest = MD5.HashData(Encoding.UTF8.GetBytes(key));
        var keyed = TripleDES.Create();
        keyed.Mode = CipherMode.ECB;
        keyed.Key = [.. digest, .. digest.AsSpan(0, BlockSize)];
        keyText = key;
        provider = keyed;
    }

    public void InitIfNot(string key)
    {
        if (keyText is null)
            Init(key);
    }

    public byte[] Encrypt(byte[] data) => Encrypt(data, 0, data.Length);
    public byte[] Encrypt(byte[] data, int offset, int length) => Provider().EncryptEcb(data.AsSpan(offset, length), PaddingMode.PKCS7);

    public byte[] Decrypt(byte[] message, int offset = 0) => Decrypt(message.AsSpan(offset));
    public byte[] Decrypt(byte[] message, int offset, int length) => Decrypt(message.AsSpan(offset, length));
    private byte[] Decrypt(ReadOnlySpan<byte> message) => Provider().DecryptEcb(message, PaddingMode.PKCS7);

    private TripleDES Provider(string name = "TDESG")
    {
        if (provider is null && findKey?.Invoke() is { } key)
            Init(key);
        Mini.ThrowNullIf(provider, "程序编写错误：{0} has not been inited!", name);
        return provider;
    }

    /// <summary>The whole file as one message.</summary>
    public void EncryptRAW(string srcFilePath, string dstFilePath)
    {
        var transform = Provider(FileUse).CreateEncryptor();
        using var source = File.OpenRead(srcFilePath);
        dstFilePath.ReplaceBy(destination => Transform(source, transform, destination));
    }

    /// <inheritdoc cref="EncryptRAW"/>
    public void DecryptRAW(string srcFilePath, string dstFilePath)
    {
        var transform = Provider(FileUse).CreateDecryptor();
        using var source = File.OpenRead(srcFilePath);
        dstFilePath.ReplaceBy(destination => Transform(source, transform, destination));
    }

    /// <summary>Closes the output.</summary>
    public void DecryptRAW(Stream input, Stream output)
    {
        using (output)
            Transform(input, Provider(FileUse).CreateDecryptor(), output);
    }

    // Messages of which only the first bytes are encrypted: the length of the encrypted part, low byte first, that part, and
    // the rest as it is. However long a message is, it costs no more than its head.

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

    // In rented arrays. What replaces its argument leaves it alone when it fails.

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
