namespace MLib.FlexBuffers;

public sealed partial class FlexBuffer
{
    /// <summary>What is stored once, however often it comes.</summary>
    [Flags]
    public enum Options : byte
    {
        None = 0,
        ShareKeys = 1,
        ShareStrings = 2,

        /// <summary>The keys of maps that have the same.</summary>
        ShareKeyVectors = 4,
    }

    public const Options ShareAll = Options.ShareKeys | Options.ShareStrings | Options.ShareKeyVectors;
}
