/*
 * Opens a packed file as a stream of its unpacked content, optionally hashing the packed bytes as
 * they pass, and closes the file if the chain of streams can't be built.
 */
using System.Security.Cryptography;
using MLib.Files;

namespace KXFrameWork.ConfigTable;

internal static class PackedFile
{
    private const int BufferSize = 131_072;

    /// <summary>The content of a packed file.</summary>
    /// <param name="md5Hasher">Gets the packed bytes.</param>
    public static Stream Open(string path, IncrementalHash? md5Hasher = null)
    {
        Stream file = path.OpenReadStream(BufferSize);
        try
        {
            return new DeKXIconzipStream(new DeEasyDesStream(md5Hasher is null ? file : new HashingStream(file, md5Hasher)));
        }
        catch
        {
            file.Dispose();
            throw;
        }
    }
}
