namespace KXFrameWork.ConfigTable;

public abstract class KXCTCAbstract
{
    /// <summary>How tables are packed. Only <see cref="KX_DEFLATE_ZIP_EASYDES"/> is still written.</summary>
    public enum CompressMode
    {
        LZMA_TDES_RAW = 0,
        KX_DEFLATE_ZIP_EASYDES = 1,
        KX_LZMA_EASYDES = 2,
    }
}
