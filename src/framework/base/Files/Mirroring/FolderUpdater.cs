namespace MLib.Files;

/// <summary>Tells which files of one kind were written since it was last asked. For one thread at a time.</summary>
public sealed class FolderUpdater(string folder, string extWithOutDot, bool topFolderOnly)
{
    private readonly SearchOption option = topFolderOnly ? SearchOption.TopDirectoryOnly : SearchOption.AllDirectories;

    /// <summary>When it was last asked, in universal time.</summary>
    public DateTime LastUpdate { get; set; }

    /// <summary>All files at first. One that is written meanwhile can be told twice, but is never missed.</summary>
    public FileInfo[] GetNewFiles()
    {
        var before = LastUpdate;
        LastUpdate = DateTime.UtcNow;
        return [.. folder.GetFileInfosByExtension(extWithOutDot, option).Where(file => file.LastWriteTimeUtc > before)];
    }
}
