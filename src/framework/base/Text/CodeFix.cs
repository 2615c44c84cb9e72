using System.Runtime.InteropServices;

namespace MLib;

public static class CodeFix
{
    public static Span<T> CreateSpan<T>(T[]? array, int start, int length) => new(array, start, length);

    /// <param name="mem">The address of the first element, which stays where it is.</param>
    public static unsafe Span<T> CreateSpan<T>(nint mem, int size) => new((void*)mem, size);

    /// <summary>Reads UTF-16 code units, low byte first, unchanged; an odd last byte is dropped.</summary>
    public static string CreateString(byte[] bytes, int index, int count) =>
        new(MemoryMarshal.Cast<byte, char>(bytes.AsSpan(index, count)));
}
