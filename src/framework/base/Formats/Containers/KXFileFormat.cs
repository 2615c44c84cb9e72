namespace MLib;

/// <summary>What a packed file was packed with.</summary>
public enum KXFileFormat
{
    /// <summary>A file from before there were containers: it has no header.</summary>
    LEGENCY = 0,

    /// <summary>The first bytes encrypted.</summary>
    EASYDES = 1,

    /// <summary>zlib.</summary>
    DEFLATEZIP = 2,

    /// <summary>Known by name only.</summary>
    KXLZMA = 3,

    /// <summary>gzip.</summary>
    LIBGZIP = 4,

    /// <summary>gzip.</summary>
    SYSZIP = 5,

    /// <summary>Known by name only.</summary>
    LZ4 = 6,
}
