namespace Corvane.ResourceManager;

public static class PatchFileExts
{
    /// <summary>More bytes than this no file has that the index describes so; sizes are rounded there.</summary>
    public static long MostBytes(this IPatchFile file) =>
        Math.Max(file.SizeSmart, float.IsFinite(file.size) && file.size > 0 ? (long)((file.size + 0.01) * 1024) + 1 : 0) is > 0 and var most
            ? most : WebDownload.MostBytes;

    /// <summary>Whether a file's sum is the declared one, in whatever case.</summary>
    public static bool IsMd5(this IPatchFile file, string md5) => string.Equals(file.md5, md5, StringComparison.OrdinalIgnoreCase);
}
