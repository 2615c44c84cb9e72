namespace MLib;

/// <summary>Writes texts as bytes: the caller asks for the size, stores it, and then wants exactly that many bytes.</summary>
public interface ISimpleStrSer : IStrForm
{
    /// <param name="shouldSize">What <see cref="GetByteCount"/> said.</param>
    /// <param name="state">What belongs to the caller's run: a <see cref="StringInternLib"/> or nothing.</param>
    int GetBytes(string str, byte[] bytes, int byteIndex, int shouldSize, object? state);

    int GetByteCount(string str, object? state);
}
