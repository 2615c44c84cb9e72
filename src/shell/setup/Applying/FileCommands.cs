using MLib.Files;

namespace KXFrameWork.Common;

/// <summary>Files that a document sends or deletes: "--PMods/x.txt" below the program's own folder, "--Rnotes.txt" below the player's.</summary>
internal static class FileCommands
{
    private const string Code = "CodeBooter";

    private static readonly IKXLogger logger = KXLogManager.GetLogger("KXRemote");

    public static bool IsOne(string key) => key is ['-', '-', 'P' or 'R', _, ..];

    /// <param name="key">The place.</param>
    /// <param name="url">Where the file comes from, which takes a while; without one it is deleted.</param>
    public static void Run(string key, string? url)
    {
        var place = key[3..].TrimStart('/', '\\');
        if (ConfinedPath.In(key[2] == 'P' ? PlatformAware.ProjectRoot! : KXEngineEnv.PersistentDataPath, place) is not { } path)
            return;
        // Code only comes with updates, which describe it.
        if (place.Split('/')[0].Equals(Code, StringComparison.OrdinalIgnoreCase))
        {
            logger.Warn("忽略远程配置的一项：[{0}]是代码目录", place);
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
}
