using System.IO.Compression;

namespace MLib;

/// <summary>The content of a zlib container.</summary>
/// <param name="input">Taken over, if it is such a container.</param>
public sealed class DeKXIconzipStream(Stream input) : KXInputStream
{
    private readonly ZLibStream inflated =
        new(KXPackTool.Open(input, KXFileFormat.DEFLATEZIP, "文件不是 KXIconzip 格式"), CompressionMode.Decompress);

    protected override int ReadInner(Span<byte> buffer) => inflated.Read(buffer);
    protected override void DisposeInner() => inflated.Dispose();
}
