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
