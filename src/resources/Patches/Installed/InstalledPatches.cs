using MLib.Files;

namespace Corvane.ResourceManager;

/// <summary>
/// The newest version of which every file has arrived. The game starts with it when the update server can't be reached, or an
/// update couldn't be finished.
/// </summary>
public static class InstalledPatches
{
    /// <summary>In the player's data folder.</summary>
    public const string ListFile = "corvan_hotpatch.txt";

    private static string FilePath => KXEngineEnv.PersistentDataPath.Sub(ListFile);

    /// <summary>The files that count instead of packaged ones. None when one of them is missing or damaged, or the game itself is another by now.</summary>
    public static IReadOnlySet<string> Names()
    {
        try
        {
            if (!File.Exists(FilePath))
                return new HashSet<string>();
            var lines = File.ReadAllLines(FilePath);
            var files = lines.Skip(1).Select(static line => line.Split('\t')).ToList();
            if (lines[0] == new PackagedFiles().Sum && files.TrueForAll(static file => IsWhole(file)))
                return files.Select(static file => file[0]).ToHashSet(StringComparer.Ordinal);
        }
        catch (Exception e) when (e is IOException or UnauthorizedAccessException or InvalidDataException or IndexOutOfRangeException)
        {
            EngineConsole.Warn($"热更文件列表无法读取：{e.Message}");
        }
        return new HashSet<string>();
    }

    /// <summary>The text of the list.</summary>
    public static string Describe(PackagedFiles packaged, IEnumerable<(string Name, string Md5)> files) =>
        string.Join('\n', files.Select(static file => $"{file.Name}\t{file.Md5}").Prepend(packaged.Sum));

    public static void Clear() => FilePath.SafeDeleteFile();

    private static bool IsWhole(string[] file) =>
        SafePath.IsName(file[0]) && KXEngineEnv.InHotPatchFolder(file[0]) is var path && File.Exists(path)
        && string.Equals(HotPatch.GetMd5Cached(path), file[1], StringComparison.OrdinalIgnoreCase);
}
