/*
 * Wraps the pooled-buffer packing methods for callers that hold plain arrays, and unpacks arrays
 * directly. Each packing method except AddNonZipHeader rents a buffer filled from the array,
 * passes it by ref to the overload that does the work, and turns it back into an array while
 * disposing it. Unpacking reads the mark, decrypts if needed, then looks for a plain head or gzip
 * data, reporting what it met through its out values.
 */
namespace KXFrameWork.Scut.Inner;

// The same for arrays, which stay as they are.
public static partial class NetPacker
{
    private const string Owner = nameof(NetPacker);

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
        // Data without either mark counts as old protocol even when the caller didn't force it.
        oldProtocol = forceOldProto || !marked;

        if (Encryped)
        {
            // Needed for encrypted data even when tdes would do the work below.
            if (decryptFunc is null)
                throw new AppCodeBugException(NoDecrypter);
            using var timer = ExeTimerS.Get();
            // The result starts at the payload without the mark, so offset stays 0 here, while
            // marked plain data skips MarkSize instead.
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
            // Only the old protocol outside an old client has a head before the gzip bytes: there,
            // unmarked data starts at 0 + HeadSize, otherwise at offset itself.
            var start = runInOldClient || !oldProtocol ? offset : offset + HeadSize;
            data = deZipFunc!(data, start, data.Length - start);
            // Unzipping gives a new array that holds nothing but the payload.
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

    /// <summary>
    /// Null stays null, so the ref overload still sees that a function is missing. Otherwise the
    /// old buffer is disposed before func runs, and the ref then holds a newly rented one.
    /// </summary>
    private static BufferFromPoolTransferDelegate? Transfer(Func<byte[], byte[]>? func) =>
        func is null ? null : (ref BufferFromPool buffer) => buffer = Rent(func(buffer.ToArrayAndDispose()));
}
