using System.Security.Cryptography;

namespace MLib;

/// <summary>Gives a hash all bytes that are read through it, and at its end those that nobody wanted.</summary>
/// <param name="input">Taken over.</param>
public sealed class HashingStream(Stream input, IncrementalHash hash) : KXInputStream
{
    protected override int ReadInner(Span<byte> buffer)
    {
        var count = input.Read(buffer);
        hash.AppendData(buffer[..count]);
        return count;
    }

    protected override void DisposeInner()
    {
        Span<byte> rest = stackalloc byte[256];
        while (ReadInner(rest) > 0) { }
        input.Dispose();
    }
}
