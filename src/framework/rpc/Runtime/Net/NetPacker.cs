using System.Buffers.Binary;
using System.IO.Compression;

namespace KXFrameWork.Scut.Inner;

/// <summary>
/// Frames the packets of the action protocol: the length, low byte first, a mark of two letters that says whether the body
/// is encrypted, and the body, which says itself whether it is zipped. The old protocol has no marks and never encrypts.
/// </summary>
/// <remarks>How to zip and encrypt is the caller's business. Times are in milliseconds.</remarks>
public static class NetPacker
{
    /// <summary>Puts other bytes in a buffer's place and returns the old ones to their pool.</summary>
    public delegate void BufferFromPoolTransferDelegate(ref BufferFromPool buffer);

    /// <summary>Takes a buffer over.</summary>
    public delegate Stream BufferFromPool2StreamDelegate(ref BufferFromPool buffer);

    private const string NoDecrypter = "程序编写错误：需要解密，然而没有解密函数。";
    private const int MarkSize = 2;
    private const int HeadSize = 4;

    private const string Owner = nameof(NetPacker);

    private static ReadOnlySpan<byte> PlainMark => "tm"u8;
    private static ReadOnlySpan<byte> EncryptedMark => "jm"u8;
    private static ReadOnlySpan<byte> GZipHead => [0x1F, 0x8B, 8, 0];
    private static ReadOnlySpan<byte> NonZipHead => [0x2F, 0x8B, 8, 0];

    public static bool IsGZipData(byte[] data, int offset) => StartsWith(data, offset, GZipHead);
    public static bool IsPlainData(byte[] data, int offset) => StartsWith(data, offset, NonZipHead);

    /// <summary>Makes a frame of a body, in its place.</summary>
    /// <param name="encryped">Without a function for it, the body stays plain.</param>
    public static void ZipCryptAddLength(
        bool oldProtocol, ref BufferFromPool data, bool zipped, BufferFromPoolTransferDelegate? zipFunc,
        bool encryped, BufferFromPoolTransferDelegate? cryptFunc, out int zipms, out int cryptms)
    {
        using (var timer = ExeTimerS.Get())
        {
            if (zipped)
                zipFunc!(ref data);
            else if (!oldProtocol)
                AddNonZipHeader(ref data);
            zipms = timer.MS;
        }
        cryptms = 0;
        if (oldProtocol)
        {
            Add_Length_Header(ref data);
            return;
        }
        using (var timer = ExeTimerS.Get())
        {
            var encrypts = encryped && cryptFunc is not null;
            if (encrypts)
                cryptFunc!(ref data);
            var mark = encrypts ? EncryptedMark : PlainMark;
            Add_Encrypt_Length_Header(ref data, mark[0], mark[1]);
            cryptms = timer.MS;
        }
    }

    /// <summary>Opens a frame whose length has been taken off. Takes the buffer over, also when it fails.</summary>
    /// <param name="tdes">The cipher of the old protocol, used when that is forced.</param>
    /// <param name="runInOldClient">Zipped bodies have no second mark in front.</param>
    public static Stream DecrypeDezipWithoutLengthToStream(
        bool forceOldProto, TDES? tdes, ref BufferFromPool data, BufferFromPool2StreamDelegate? decryptAndReturnThis,
        out bool Encryped, out bool Zipped, out bool oldProtocol, out int zipms, out int cryptms, bool runInOldClient)
    {
        (Zipped, zipms, cryptms) = (false, 0, 0);
        Encryped = data.ToSpan().StartsWith(EncryptedMark);
        var marked = Encryped || data.ToSpan().StartsWith(PlainMark);
        oldProtocol = forceOldProto || !marked;
        if (marked)
            data.Forward(MarkSize);

        Stream body;
        if (Encryped)
        {
            using var timer = ExeTimerS.Get();
            body = Decrypt(forceOldProto ? tdes : null, ref data, decryptAndReturnThis);
            cryptms = timer.MS;
        }
        else
            body = new InputStreamByBufferFromPool(ref data);

        try
        {
            var head = new byte[HeadSize];
            head = head[..body.ReadAtLeast(head, HeadSize, throwOnEndOfStream: false)];
            if (IsPlainData(head, 0))
                return body;
            if (IsGZipData(head, 0))
            {
                using var timer = ExeTimerS.Get();
                var zippedBody = runInOldClient || !oldProtocol ? new RereadStream(head, body) : body;
                Zipped = true;
                zipms = timer.MS;
                return new GZipStream(zippedBody, CompressionMode.Decompress);
            }
            oldProtocol = true;
            return new RereadStream(head, body);
        }
        catch
        {
            body.Dispose();
            throw;
        }
    }

    public static void AddNonZipHeader(ref BufferFromPool data) => Prepend(ref data, NonZipHead);

    public static void Add_Length_Header(ref BufferFromPool data)
    {
        Span<byte> head = stackalloc byte[sizeof(int)];
        BinaryPrimitives.WriteInt32LittleEndian(head, data.Size);
        Prepend(ref data, head);
    }

    /// <param name="c1">The first letter of the mark.</param>
    public static void Add_Encrypt_Length_Header(ref BufferFromPool data, byte c1, byte c2)
    {
        Span<byte> head = [0, 0, 0, 0, c1, c2];
        BinaryPrimitives.WriteInt32LittleEndian(head, data.Size + MarkSize);
        Prepend(ref data, head);
    }

    private static void Prepend(ref BufferFromPool data, ReadOnlySpan<byte> head)
    {
        var whole = BufferFromPool.Rent(data.Owner, head.Length + data.Size);
        whole.Append(head);
        whole.AppendAndDispose(ref data);
        data = whole;
    }

    private static Stream Decrypt(TDES? inPlace, ref BufferFromPool data, BufferFromPool2StreamDelegate? toStream)
    {
        try
        {
            if (toStream is null)
                throw new AppCodeBugException(NoDecrypter);
            if (inPlace is null)
                return toStream(ref data);
            inPlace.Decrypt(ref data);
            return new InputStreamByBufferFromPool(ref data);
        }
        catch
        {
            data.Return();
            throw;
        }
    }

    private static bool StartsWith(byte[] data, int offset, ReadOnlySpan<byte> head) =>
        offset <= data.Length && data.AsSpan(offset).StartsWith(head);

    // The same for arrays, which stay as they are.

    public static byte[] ZipCryptAddLength(
        bool oldProtocol, byte[] data, bool zipped, Func<byte[], byte[]>? zipFunc,
        bool encryped, Func<byte[], byte[]>? cryptFunc, out int zipms, out int cryptms)
    {
        var buffer = Rent(data);
        ZipCryptAddLength(
            oldProtocol, ref buffer, zipped, Transfer(zipFunc), encryped, Transfer(cryptFunc), out zipms, out cryptms);
        return buffer.ToArrayAndDispose();
    }

    /// <param name="deZipFunc">Unzips so many bytes from an offset on.</param>
    /// <param name="decryptFunc">Decrypts all bytes from an offset on.</param>
    /// <param name="offset">Where the payload begins in the result.</param>
    public static byte[] DecrypeDezipWithoutLength(
        bool forceOldProto, TDES? tdes, byte[] data, Func<byte[], int, int, byte[]>? deZipFunc, Func<byte[], int, byte[]>? decryptFunc,
        out int offset, out bool Encryped, out bool Zipped, out bool oldProtocol, out int zipms, out int cryptms, bool runInOldClient)
    {
        (offset, Zipped, zipms, cryptms) = (0, false, 0, 0);
        Encryped = StartsWith(data, 0, EncryptedMark);
        var marked = Encryped || StartsWith(data, 0, PlainMark);
        oldProtocol = forceOldProto || !marked;

        if (Encryped)
        {
            if (decryptFunc is null)
                throw new AppCodeBugException(NoDecrypter);
            using var timer = ExeTimerS.Get();
            data = forceOldProto && tdes is not null ? tdes.Decrypt(data, MarkSize) : decryptFunc(data, MarkSize);
            cryptms = timer.MS;
        }
        else if (marked)
            offset = MarkSize;

        if (IsPlainData(data, offset))
            offset += HeadSize;
        else if (IsGZipData(data, offset))
        {
            using var timer = ExeTimerS.Get();
            var start = runInOldClient || !oldProtocol ? offset : offset + HeadSize;
            data = deZipFunc!(data, start, data.Length - start);
            offset = 0;
            Zipped = true;
            zipms = timer.MS;
        }
        else
            oldProtocol = true;
        return data;
    }

    public static byte[] AddNonZipHeader(byte[] data) => [.. NonZipHead, .. data];

    public static byte[] Add_Length_Header(byte[] data)
    {
        var buffer = Rent(data);
        Add_Length_Header(ref buffer);
        return buffer.ToArrayAndDispose();
    }

    /// <inheritdoc cref="Add_Encrypt_Length_Header(ref BufferFromPool, byte, byte)"/>
    public static byte[] Add_Encrypt_Length_Header(byte[] buff, byte c1, byte c2)
    {
        var buffer = Rent(buff);
        Add_Encrypt_Length_Header(ref buffer, c1, c2);
        return buffer.ToArrayAndDispose();
    }

    private static BufferFromPool Rent(byte[] data)
    {
        var buffer = BufferFromPool.Rent(Owner, data.Length);
        buffer.Append(data);
        return buffer;
    }

    private static BufferFromPoolTransferDelegate? Transfer(Func<byte[], byte[]>? func) =>
        func is null ? null : (ref BufferFromPool buffer) => buffer = Rent(func(buffer.ToArrayAndDispose()));
}

/// <summary>A stream that has the bytes again that somebody looked at.</summary>
internal sealed class RereadStream(byte[] seen, Stream rest) : KXInputStream
{
    private int taken;

    protected override int ReadInner(Span<byte> buffer)
    {
        if (taken == seen.Length)
            return rest.Read(buffer);
        var count = Math.Min(buffer.Length, seen.Length - taken);
        seen.AsSpan(taken, count).CopyTo(buffer);
        taken += count;
        return count;
    }

    protected override void DisposeInner() => rest.Dispose();
}
