namespace MLib;

public static partial class MinExt
{
    /// <summary>Copies until the source ends, through a buffer of the caller's, and returns how many bytes it copied.</summary>
    /// <param name="maxLen">The largest int means no limit.</param>
    public static long DumpTo(this Stream source, Stream destination, byte[] buffer, int maxLen = int.MaxValue)
    {
        var limit = maxLen == int.MaxValue ? long.MaxValue : maxLen;
        long sum = 0;
        while (sum < limit)
        {
            var count = source.Read(buffer, 0, (int)Math.Min(buffer.Length, limit - sum));
            if (count == 0)
                break;
            destination.Write(buffer, 0, count);
            sum += count;
        }
        return sum;
    }
}
