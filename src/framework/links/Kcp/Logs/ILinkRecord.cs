namespace KXFrameWork.Net;

/// <summary>Something that a link noted. In a file all records of a kind have the same size, their numbers the high byte first.</summary>
public interface ILinkRecord<T> where T : struct, ILinkRecord<T>
{
    static abstract int DumpSize { get; }

    void Write(Span<byte> to);
    static abstract T Read(ReadOnlySpan<byte> from);
}
