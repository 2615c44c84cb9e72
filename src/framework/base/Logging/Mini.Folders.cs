using System.Diagnostics.CodeAnalysis;
using MLib.Files;

namespace MLib;

public static partial class Mini
{
    /// <summary>A folder below <paramref name="root"/> or below the nearest folder above it that has one of that name.</summary>
    public static string? GetFolder(string root, string dir)
    {
        for (var at = root.FullPathG(); ; at = at.ParentFolder())
        {
            if (at.Sub(dir) is var found && Directory.Exists(found))
                return found;
            if (at == at.ParentFolder())
                return null;
        }
    }

    /// <summary>Begins at the current folder.</summary>
    public static string? GetFolder(string dir) => GetFolder(Environment.CurrentDirectory, dir);

    public static bool TryGetFolder(string dir, [NotNullWhen(true)] out string? path) => (path = GetFolder(dir)) is not null;

    public static string GetFolderOrThrow(string dir) => GetFolderOrThrow(Environment.CurrentDirectory, dir);
    public static string GetFolderOrThrow(string root, string dir) => GetFolder(root, dir) ?? throw new Exception($"找不到目录[{dir}]");

    /// <summary>A path below root; one that begins with ".../" is looked for as <see cref="GetFolder(string, string)"/> does.</summary>
    public static string? SubOrSib(string root, string sub) => Climbs(sub) ? GetFolder(root, sub[3..]) : root.Sub(sub);

    public static string? SubOrSib(string sub) => SubOrSib(Environment.CurrentDirectory, sub);

    /// <inheritdoc cref="SubOrSib(string, string)"/>
    public static string? SibOrFull(string folderPath) => Climbs(folderPath) ? GetFolder(folderPath[3..]) : folderPath.FullPathG();

    private static bool Climbs(string path) => path is ['.', '.', '.', '/' or '\\', ..];

    public static void DirectoryCopy(string srcDir, string dstDir, bool copySubDirs, bool overWrite)
    {
        if (!Directory.Exists(srcDir))
            return;
        // Listed before the first copy, so that a folder can be copied into itself.
        var files = Directory.GetFiles(srcDir);
        var folders = copySubDirs ? Directory.GetDirectories(srcDir) : [];
        Directory.CreateDirectory(dstDir);
        foreach (var file in files)
        {
            var target = Path.Combine(dstDir, Path.GetFileName(file));
            if (overWrite || !File.Exists(target))
                File.Copy(file, target, overWrite);
        }
        foreach (var folder in folders)
            DirectoryCopy(folder, Path.Combine(dstDir, Path.GetFileName(folder)), copySubDirs, overWrite);
    }

    /// <summary>Tells the assets of a folder that end in one of these texts.</summary>
    /// <param name="topOnly">Without those in folders below it.</param>
    public static Predicate<string> CreateFolderExtCondition(string assetFolder, bool topOnly, params string[] ext)
    {
        var folder = assetFolder is [.., '/' or '\\'] ? assetFolder : assetFolder + "/";
        return asset =>
            !asset.EndsWith('/') && asset.StartsWith(folder, StringComparison.Ordinal)
            && ext.Any(one => asset.EndsWith(one, StringComparison.Ordinal))
            && !(topOnly && asset.AsSpan(folder.Length).Contains('/'));
    }

    /// <summary>Deletes the log files in a folder that are older than that. Never throws.</summary>
    public static void ClearLogFile(string logPath, TimeSpan keep)
    {
        try
        {
            var oldest = DateTime.UtcNow - keep;
            var expired = LogFiles().Where(one => File.GetLastWriteTimeUtc(one) < oldest).ToList();
            foreach (var file in expired)
                EatException(() => File.Delete(file));
            if (expired.Count > 0)
                Info("删除了 {0} 个过期， 还有 {1} 个日志文件。", expired.Count, LogFiles().Length);
        }
        catch (Exception)
        {
            Warn("删除过期日志文件失败。");
        }

        string[] LogFiles() => Directory.GetFiles(logPath, "*.log");
    }

    /// <summary>For developers: makes the settings in the current folder refer to the release build.</summary>
    public static void TryReplaceBinDebugToReleaseAppConfigYaml()
    {
        const string file = "AppConfig.yaml";
        if (!File.Exists(file))
            return;
        var before = File.ReadAllText(file);
        var after = before.Replace(@"\bin\Debug\", @"\bin\Release\", StringComparison.Ordinal);
        if (before == after)
        {
            Info(@"[AppConfig.yaml] 中没有 \bin\Debug\");
            return;
        }
        File.WriteAllText(file, after);
        Success(@"[AppConfig.yaml] 中的 \bin\Debug\ 全部替换为 \bin\Release\ 了");
    }
}
