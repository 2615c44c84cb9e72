using Corvane.ResourceManager;
using MLib.Files;

namespace KXFrameWork.Common;

/// <summary>Files that a document sends or deletes: "--PMods/x.txt" below the program's own folder, "--Rnotes.txt" below the player's.</summary>
internal static class FileCommands
{
    /// <summary>Code only comes with updates, which describe it, and waits in the second folder for the next start.</summary>
    private static readonly string[] code = ["CodeBooter", StagedFiles.Folder];

    /// <summary>The players of this machine, their logins, and what they chose: on some systems that is in the same folder.</summary>
    private static readonly string[] players = ["Host", "login.key", "preferences.json"];

    private static readonly IKXLogger logger = KXLogManager.GetLogger("KXRemote");

    public static bool IsOne(string key) => key is ['-', '-', 'P' or 'R', _, ..];

    /// <param name="key">The place.</param>
    /// <param name="url">Where the file comes from, which takes a while; without one it is deleted.</param>
    public static void Run(string key, string? url)
    {
        var place = key[3..].TrimStart('/', '\\');
        var root = key[2] == 'P' ? PlatformAware.ProjectRoot! : KXEngineEnv.PersistentDataPath;
        if (ConfinedPath.In(root, place) is not { } path)
            return;
        if (IsCode(root, place))
        {
            logger.Warn("忽略远程配置的一项：[{0}]是代码", place);
        }
        else if (IsPlayers(place))
        {
            logger.Warn("忽略远程配置的一项：[{0}]属于玩家", place);
        }
        else if (url.InVisible())
        {
            path.Delete();
            logger.Info("₪远端配置删除文件[{0}]", path);
        }
        else
        {
            DownloaderMirrored.Download(path, url!, logger, static (path, url, seconds, body) =>
            {
                path.WriteAllBytes(body.Data);
                logger.Info("₪远端文件下载成功, 耗时[{3:0.000}秒] {2} [{0}]>[{1}]", url, path, body.Data.Length.ToMBKBB(), seconds);
            });
        }
    }

    /// <summary>Without the name of the device, it would be another one for everybody.</summary>
    private static bool IsPlayers(string place) =>
        players.Contains(place.Split('/')[0], StringComparer.OrdinalIgnoreCase) || OptionFiles.IsDeviceId(Path.GetFileName(place));

    /// <summary>Some systems have the program itself in one of the roots, beside the folders for data.</summary>
    internal static bool IsCode(string root, string place)
    {
        var top = place.Split('/')[0];
        return code.Contains(top, StringComparer.OrdinalIgnoreCase)
            || (AppContext.BaseDirectory.IsSubOf(root) && !top.StartsWithG("_KX") && !top.EndsWithG(".KX"));
    }
}

/// <summary>Places that a document from a server may name.</summary>
internal static class ConfinedPath
{
    /// <summary>The settings that decide who gets into the game, where its lines go and whose code it runs.</summary>
    private static readonly string[] ownSettings = ["Developer.txt", "HotPatchFolder.txt", "UpdateServer.txt", "_PelixSvr.txt"];

    private static readonly IKXLogger logger = KXLogManager.GetLogger("KXRemote");

    /// <summary>A file that only somebody at this machine may write, empty or delete, wherever it lies.</summary>
    public static bool IsOwnSetting(string name) => ownSettings.Contains(name, StringComparer.OrdinalIgnoreCase);

    /// <summary>The path below the folder; null, with a warning, for one that leads anywhere else or isn't for documents.</summary>
    public static string? In(string root, string name)
    {
        try
        {
            var path = SafePath.Below(root, name);
            if (IsOwnSetting(Path.GetFileName(path)))
                throw new InvalidDataException($"[{name}]只能在本机设置");
            for (var at = path; at.Length > root.Length; at = Path.GetDirectoryName(at)!)
            {
                // A link could lead out again.
                if (Path.Exists(at) && File.GetAttributes(at).HasFlag(FileAttributes.ReparsePoint))
                    throw new InvalidDataException($"[{at}]是链接，拒绝使用");
            }
            return path;
        }
        catch (InvalidDataException e)
        {
            logger.Warn("忽略远程配置的一项：{0}", e.Message);
            return null;
        }
    }
}
