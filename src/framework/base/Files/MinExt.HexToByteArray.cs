namespace MLib;

public static partial class MinExt
{
    /// <summary>Two digits for each byte.</summary>
    public static byte[] HexToByteArray(this string hex)
    {
        ArgumentOutOfRangeException.ThrowIfNotEqual(hex.Length % 2, 0);
        return Convert.FromHexString(hex);
    }
}
