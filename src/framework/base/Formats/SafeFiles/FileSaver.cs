using System.Diagnostics;
using System.Runtime.InteropServices;
using MLib.Files;

namespace KXFrameWork.Common;

/// <summary>
/// Saves files so that the old content or the new one is there whatever happens. Take a number with
/// <see cref="NextSaveSeq"/> when the content is captured; a save whose number isn't the newest any more does nothing.
/// </summary>
public static class FileSaver
{
    private static readonly IKXLogger logger = KXLogManager.GetLogger("Saver");
    private static readonly object lockObj = new();
    private static readonly Dictionary<string, int> saveSeqs = [];

    public enum SaveResult
    {
        Success = 0,
        Fail = 1,

        /// <summary>The file has newer content, or has been read since.</summary>
        Expired = 2,
    }

    public static int NextSaveSeq(string path)
    {
        lock (lockObj)
            return ++CollectionsMarshal.GetValueRefOrAddDefault(saveSeqs, path.FullPathG(), out _);
    }

    /// <summary>Worth asking before the content is made.</summary>
    public static bool Expired(string path, int seq)
    {
        var current = CurrentSeq(path);
        if (seq != current)
            logger.Info("文件已失效 [{0}!={1}] 取消。[{2}] [{3}]", seq, current, ThreadWord, Path.GetFileName(path));
        return seq != current;
    }

    /// <summary>Saves on the calling thread, one file at a time in the whole process.</summary>
    /// <param name="pathNick">Names the folder in messages, as <paramref name="bkNick"/> does the one of the backups.</param>
    /// <param name="bkFolderRelativeOfOrg">Where dated copies go, seen from the file's folder; null for none.</param>
    public static void SafeSave(
        string path, string pathNick, int seq, byte[] data, string? bkFolderRelativeOfOrg, string? bkNick, Action<SaveResult>? callBack)
    {
        var folder = path.FullPathG().ParentFolder();
        var backups = bkFolderRelativeOfOrg is null ? null : Directory.CreateDirectory(folder.Sub(bkFolderRelativeOfOrg)).FullName;
        lock (lockObj)
        {
            var current = CurrentSeq(path);
            if (seq != current)
            {
                logger.Info("文件已失效 [{0}!={1}]，忽略保存。[{2}] [{3}]", seq, current, ThreadWord, Path.GetFileName(path));
                SafeEnvokeCallback(callBack, SaveResult.Expired);
                return;
            }
            logger.Info("开始存盘 #{0}[{1}] [{2}] [{3}]", seq, ThreadWord, Path.GetFileName(path), folder);
            var save = new FileSave(path, backups, logger);
            var result = SaveResult.Success;
            try
            {
                var clock = Stopwatch.StartNew();
                save.Run(data);
                logger.Info("存盘成功 #{0}[{1}], 老备份{2}, 新备份{3}, 耗时{4} [{5}] [{6}]", seq, ThreadWord,
                    save.OldBackedUp.ToRW(), (backups is not null).ToRW(), clock.Elapsed.FormatTimeSpanShort(), Path.GetFileName(path), folder);
            }
            catch (Exception e)
            {
                result = SaveResult.Fail;
                var disk = Mini.DefaultOnException(null, () => Solo<IWinShell>.One?.GetDiskFolderSize(folder, pathNick));
                Report(e, save.Stage, path, disk, bkNick, backups);
            }
            SafeEnvokeCallback(callBack, result);
        }
    }

    /// <summary>Reads while nothing is saved. What was captured before isn't saved any more.</summary>
    public static T LockedRead<T>(string path, Func<T> func)
    {
        lock (lockObj)
        {
            NextSaveSeq(path);
            return func();
        }
    }

    /// <summary>As <see cref="LockedRead"/>, if there is a file.</summary>
    public static void LockedTryRead(string path, Action action, Action<Exception> onException)
    {
        lock (lockObj)
        {
            NextSaveSeq(path);
            if (!path.ExistsAsFile())
                return;
            try { action(); }
            catch (Exception e) { onException(e); }
        }
    }

    /// <summary>Moves the first file to the place of the second, or deletes it if that is taken or nowhere.</summary>
    /// <returns>Whether it was moved.</returns>
    public static bool MoveOrDelete(string file1, string? file2)
    {
        if (file2 is null || file2.ExistsAsFile())
        {
            file1.Delete();
            return false;
        }
        File.Move(file1, file2);
        return true;
    }

    public static void SafeEnvokeCallback(Action<SaveResult>? callBack, SaveResult ret) =>
        Mini.EatException(() => callBack?.Invoke(ret), "上层程序编写错误，SafeSave.callBack异常", logger);

    private static string ThreadWord => PlatformAware.IsInMainThread ? "前台" : "后台";

    private static int CurrentSeq(string path)
    {
        lock (lockObj)
            return saveSeqs.GetValueOrDefault(path.FullPathG());
    }

    private static void Report(Exception e, string stage, string path, string? disk, string? bkNick, string? backups)
    {
        if (!FileSaveCleaner.IsDiskFullException(e))
        {
            logger.Error(e, "{0}, 保存文件 [{1}阶段] 异常 [{2}] [{3}]", disk, stage, ThreadWord, path);
            return;
        }
        try { FileSaverConfig.OnDiskFull?.Invoke(FileSaveCleaner.GetDiskName(path)); }
        catch (Exception hook) { logger.ErrorOnce("上层程序编写错误, FileSaverConfig.OnDiskFull出现异常\r\n{0}", hook); }
        logger.Error("磁盘满 {0}, {1}[{2}] 保存文件 [{3}阶段] 失败 [{4}] [{5}]",
            disk, bkNick, FolderSize(backups).ToMBKBB(), stage, ThreadWord, path);
    }

    private static long FolderSize(string? folder) => folder is null ? 0 : Mini.DefaultOnException(
        0, () => new DirectoryInfo(folder).EnumerateFiles("*", SearchOption.AllDirectories).Sum(file => file.Length));
}

/// <summary>Set at boot, before anything is saved.</summary>
public static class FileSaverConfig
{
    /// <summary>Gets the name of the disk that is full.</summary>
    public static Action<string>? OnDiskFull { get; set; }

    /// <summary>Where the program keeps its saves if nothing else is said.</summary>
    public static string? DefaultAppSavePath { get; set; }
}
