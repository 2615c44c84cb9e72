using System.Globalization;
using MLib.Files;

namespace Corvane.ResourceManager;

/// <summary>
/// The newest version of which every file has arrived. The game starts with it when the update server can't be reached, or an
/// update couldn't be finished. A version with which it can't start is left alone.
/// </summary>
public static class InstalledPatches
{
    /// <summary>In the player's data folder.</summary>
    public const string ListFile = "corvan_hotpatch.txt", TriesFile = "corvan_hotpatch_tries.txt";

    private const int MostTries = 2;

    private static bool isRefused;

    private static string List => KXEngineEnv.PersistentDataPath.Sub(ListFile);
    private static string Tries => KXEngineEnv.PersistentDataPath.Sub(TriesFile);
    private static int Tried => int.TryParse(Tries.SafeReadAllText(), out var count) ? count : 0;

    /// <summary>The files that count instead of packaged ones. None when one of them is missing or damaged, or the game itself is another by now.</summary>
    public static IReadOnlySet<string> Names()
    {
        try
        {
            isRefused = Tried >= MostTries;
            if (isRefused)
                EngineConsole.Warn("热更内容连续无法启动，使用安装包自带的内容");
            else if (File.Exists(List) && File.ReadAllLines(List) is [var packaged, .. var lines] && packaged == new PackagedFiles().Sum)
            {
                var files = Array.ConvertAll(lines, static line => line.Split('\t'));
                if (Array.TrueForAll(files, IsWhole))
                    return files.Select(static file => file[0]).ToHashSet(StringComparer.Ordinal);
            }
        }
        catch (Exception e) when (e is IOException or UnauthorizedAccessException or InvalidDataException)
        {
            EngineConsole.Warn($"热更文件列表无法读取：{e.Message}");
        }
        return new HashSet<string>();
    }

    /// <summary>The text of the list.</summary>
    /// <param name="packaged">What the patches are for.</param>
    /// <param name="files">With their sums and where they lie now.</param>
    public static string Describe(PackagedFiles packaged, IEnumerable<(string Name, string Md5, string Path)> files) => string.Join('\n',
        files.Select(static file => $"{file.Name}\t{file.Md5}\t{Stamp(file.Path)}").Prepend(packaged.Sum));

    /// <summary>Another version than the one that was tried.</summary>
    public static bool IsNew(string list) => List.TryReadAllText() != list;

    /// <summary>The game loads them now. It has to call <see cref="Passed"/> when it has started.</summary>
    public static void Try() => SetTried(Tried + 1);

    /// <summary>Says that the game couldn't start with the patches, so the next start does without them.</summary>
    public static void Failed() => SetTried(MostTries);

    public static void Passed()
    {
        if (!isRefused)
            Tries.SafeDeleteFile();
    }

    public static void Clear()
    {
        List.SafeDeleteFile();
        Tries.SafeDeleteFile();
    }

    private static void SetTried(int count)
    {
        if (!isRefused && File.Exists(List))
            Tries.SafeWriteAllText(count.ToString(CultureInfo.InvariantCulture));
    }

    /// <summary>As it was installed. Only a file that somebody touched is read.</summary>
    private static bool IsWhole(string[] file) =>
        file is [var name, var md5, var stamp] && SafePath.IsName(name) && KXEngineEnv.InHotPatchFolder(name) is var path && File.Exists(path)
        && (Stamp(path) == stamp || MD5Utils.GetMD5WithFilePath(path).Equals(md5, StringComparison.OrdinalIgnoreCase));

    private static string Stamp(string path)
    {
        var file = new FileInfo(path);
        return string.Create(CultureInfo.InvariantCulture, $"{file.Length}-{file.LastWriteTimeUtc.Ticks}");
    }
}

/// <summary>Files that a developer sent while the game ran. They count from the next start on.</summary>
public static class ManualPatches
{
    /// <summary>Before anything is read that they may replace.</summary>
    public static void TakeUploaded()
    {
        if (KXRuntimeOptions.Has("ManualHotPatchUpload_Disabled"))
        {
            DefaultLogger.Booter.Info("₪手工热更机制被禁用");
            return;
        }
        var upload = KXEngineEnv.PersistentDataPath.Sub("corvan_hotpatch_manual_new").CreateDir();
        var clear = PlatformAware.InTemp("_ClearHotPatchManualFolder");
        if (clear.ExistsAsFile())
        {
            upload.ClearDirectory();
            KXEngineEnv.ManualHotPatchFolder.ClearDirectory();
            clear.Delete();
            DefaultLogger.Booter.Info("₪清理手工热更目录完成");
            return;
        }
        var files = upload.GetAllFiles();
        foreach (var file in files)
            file.MoveTo(KXEngineEnv.ManualHotPatchFolder.Sub(upload.GetRelativePath(file.FullName)).CreateDirForFile(), overwrite: true);
        if (files.Length > 0)
            DefaultLogger.Booter.Info("₪手工热更复制了[{0}]个文件", files.Length);
        upload.ClearDirectory();
    }
}

/// <summary>What the game was shipped with.</summary>
public sealed class PackagedFiles
{
    private readonly Dictionary<string, string> sums = new(StringComparer.Ordinal);

    /// <exception cref="InvalidDataException">The build left no list of its files, or a damaged one.</exception>
    public PackagedFiles()
    {
        var list = World.Current.Assets.BuiltIn.Get<TextAsset>("ABMD5")
            ?? throw new InvalidDataException("热更失败，找不到ABMD5.txt，请确定StreamingAsset下没有任何资源。");
        foreach (var line in list.Text.Split('\n'))
        {
            if (line.Split('/') is [var name, var md5, ..] && !sums.TryAdd(name, md5.Replace("\r", "", StringComparison.Ordinal)))
                throw new InvalidDataException("ABMD5文件内容[{0}]重复，可能是SVN自动合并本地和远程了。".f(name));
        }
        // Tables and the like are packed by tools that the list knows nothing of.
        foreach (var file in KXEngineEnv.StreamingAssetsPath.GetTopFiles().Where(file => !sums.ContainsKey(file.Name)))
            sums.Add(file.Name, MD5Utils.GetMD5WithFilePath(file.FullName));
    }

    /// <summary>Stands for all of them together.</summary>
    public string Sum => MD5Utils.Encrypt(string.Join('\n', sums.OrderBy(static file => file.Key, StringComparer.Ordinal).Select(static file => $"{file.Key}/{file.Value}")));

    /// <summary>Null for a file that wasn't shipped.</summary>
    public string? Md5(string name) => sums.GetValueOrDefault(name);
}
