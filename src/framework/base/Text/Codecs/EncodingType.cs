namespace MLib;

/// <summary>How a stored table writes its texts.</summary>
public enum EncodingType
{
    None = 0,
    UTF16 = 1,
    UTF8 = 2,
    RAW = 3,
}
