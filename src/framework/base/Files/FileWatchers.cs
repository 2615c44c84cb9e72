namespace MLib.Files;

/// <summary>Tells whether files came, went or changed since it was last asked.</summary>
/// <param name="filter">A pattern with * and ?.</param>
public sealed class FileSysManualWatcher(string folder, SearchOption searchOption, string filter)
{
    private readonly object syncObj = new();
    private HashSet<(string Name, DateTime Time, long Size)> known = List(folder, searchOption, filter);

    public string Folder => folder;
    public SearchOption SearchOption => searchOption;
    public string Filter => filter;

    public void ResetFileList()
    {
        lock (syncObj)
            known = List(folder, searchOption, filter);
    }

    public bool CheckIfChanged()
    {
        lock (syncObj)
        {
            var before = known;
            ResetFileList();
            return !known.SetEquals(before);
        }
    }

    private static HashSet<(string, DateTime, long)> List(string folder, SearchOption option, string filter) =>
        [.. folder.GetFiles(filter, option).Select(static file => (file.FullName, file.LastWriteTimeUtc, file.Length))];
}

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
