namespace MLib.Files;

/// <summary>How many files and folders a mirror found and changed.</summary>
public sealed class SyncResultsEx
{
    public int FilesNew { get; set; }
    public int FilesUpdated { get; set; }
    public int FilesSame { get; set; }
    public int FilesDeleted { get; set; }
    public int FilesIgnored { get; set; }
    public int DirectoriesCreated { get; set; }
    public int DirectoriesDeleted { get; set; }
    public int DirectoriesIgnored { get; set; }

    /// <summary>What isn't 0, in words.</summary>
    public string Info
    {
        get
        {
            (string What, int Count)[] counts =
            [
                ("新建", FilesNew), ("更新", FilesUpdated), ("删除", FilesDeleted), ("保持", FilesSame), ("忽略", FilesIgnored),
                ("目录删除", DirectoriesDeleted), ("目录忽略", DirectoriesIgnored),
            ];
            var text = string.Concat(counts.Where(static one => one.Count > 0).Select(static one => $"{one.What}[{one.Count}] "));
            return text.NotEmpty() ? text : "目录同步没有任何操作";
        }
    }
}
