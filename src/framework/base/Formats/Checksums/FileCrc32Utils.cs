namespace MLib;

public static class FileCrc32Utils
{
    public static long GetFileCrc32(string file)
    {
        const string owner = "GetFileCrc32";
        using var stream = File.OpenRead(file);
        var buffer = KXByteBufferPool.Rent(owner, 65_536);
        try
        {
            var crc = 0u;
            while (stream.Read(buffer) is > 0 and var count)
                crc = Crc32.Continue(crc, buffer.AsSpan(0, count));
            return crc;
        }
        finally
        {
            KXByteBufferPool.Return(owner, buffer, clear: true);
        }
    }
}
