namespace KXFrameWork.ConfigTable;

public static class ValueBundleHelperConfig
{
    /// <summary>Ships rows in the order of their types and keys, instead of that of their sources.</summary>
    public static bool EnableKeySort { get; set; }

    /// <summary>How shipped lists hold their texts.</summary>
    public static EncodingType DefaultSerEC { get; set; } = EncodingType.RAW;
}
