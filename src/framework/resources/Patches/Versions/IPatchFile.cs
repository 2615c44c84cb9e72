namespace Corvane.ResourceManager;

public interface IPatchFile
{
    /// <summary>All platforms that the file is for, in one text.</summary>
    string? platform { get; }

    string? name { get; }
    string? url { get; }

    /// <summary>The address, or nothing when it isn't a whole one.</summary>
    string getUrl();

    /// <summary>In kilobytes, rounded.</summary>
    float size { get; }

    /// <summary>In bytes, as well as they are known.</summary>
    long SizeSmart { get; }

    /// <summary>32 digits in upper case.</summary>
    string? md5 { get; }
}
