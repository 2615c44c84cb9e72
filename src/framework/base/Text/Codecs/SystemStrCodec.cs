/*
 * Passes sizing, writing and reading on to the encoding that the derived class hands over, which
 * also names itself as T for the shared instance.
 */
using System.Text;

namespace MLib;

/// <summary>A codec that is one of the platform's encodings. What isn't well-formed becomes U+FFFD.</summary>
public abstract class SystemStrCodec<T>(Encoding encoding, bool word, string info)
    : SingletonI<T, ISimpelEncoding>, ISimpelEncoding
    where T : SystemStrCodec<T>, new()
{
    public bool Word => word;
    public string Info => info;

    public int GetByteCount(string str, object? state) => encoding.GetByteCount(str);

    /// <summary>
    /// Ignores shouldSize and returns the real count, so StrSerCountDecor may pass 0 for UTF-8.
    /// </summary>
    public int GetBytes(string str, byte[] bytes, int byteIndex, int shouldSize, object? state) =>
        encoding.GetBytes(str, 0, str.Length, bytes, byteIndex);

    public virtual string GetString(byte[] bytes, int index, int count, object? state) =>
        encoding.GetString(bytes, index, count);
}
