namespace MLib;

public static class MaxLenStreamExt
{
    /// <summary>The next so many bytes of a stream.</summary>
    public static MaxLenStream Left(this Stream s, long maxLen) => MaxLenStream.CreateBySize(s, maxLen);
}
