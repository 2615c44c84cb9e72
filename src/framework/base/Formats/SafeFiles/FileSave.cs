using System.Globalization;
using MLib.Files;

namespace KXFrameWork.Common;

/// <summary>One save, step by step. The old file keeps its place until the new one takes it, in a single step.</summary>
/// <param name="backups">The folder of the dated copies, or null.</param>
internal sealed class FileSave(string path, string? backups, IKXLogger logger)
{
    private const int RenameAttempts = 4;
    private const int RenamePauseMs = 100;

    private readonly DateTime start = DateTime.Now;
    private readonly string draft = path + FileSaveCleaner.TempExtension;

    public string Stage { get; private set; } = "空";
    public bool OldBackedUp { get; private set; }

    public void Run(byte[] data)
    {
        Stage = "写临时文件";
        WriteDraft(data);
        Stage = "旧存档备份";
        OldBackedUp = path.ExistsAsFile() && BackupOf(path) is { } old && CopyNew(path, old);
        Stage = "新存档备份";
        if (backups is not null)
            File.Copy(draft, Dated(start, path), overwrite: true);
        Stage = "临时文件改名";
        Rename();
        PutOlderFormatAway();
    }

    private void WriteDraft(byte[] data)
    {
        if (File.Exists("SimuFileSaveException.txt"))
            throw new IOException("模拟磁盘满, " + FileSaveCleaner.DiskFullText);
        using var file = File.Create(draft.CreateDirForFile());
        file.Write(data);
        // Else the name could reach the disk before the content does.
        file.Flush(flushToDisk: true);
    }

    private void Rename()
    {
        for (var attempt = 1; ; attempt++)
        {
            try
            {
                File.Move(draft, path, overwrite: true);
                if (attempt > 1)
                    logger.Info("临时文件改名冲突, 重试成功 [{0}]", attempt - 1);
                return;
            }
            catch (Exception e) when (attempt < RenameAttempts && FileSaveCleaner.IsSharingViolationException(e))
            {
                Thread.Sleep(RenamePauseMs);
            }
        }
    }

    /// <summary>A save of the older format has its content here now. If it can't be moved, the next save tries again.</summary>
    private void PutOlderFormatAway()
    {
        if (Path.GetExtension(path) != ".sav" || Path.ChangeExtension(path, ".dat") is var older && !older.ExistsAsFile())
            return;
        Mini.EatException(() =>
        {
            var backup = BackupOf(older);
            OldBackedUp = FileSaver.MoveOrDelete(older, backup);
            if (backup is not null)
                logger.Info("旧版本存档备份成功 [{0}]>[{1}]", Path.GetFileName(older), Path.GetFileName(backup));
        }, "旧版本存档备份失败", logger);
    }

    private string? BackupOf(string file) => backups is null ? null : Dated(File.GetLastWriteTime(file), file);

    private string Dated(DateTime time, string file) =>
        Path.Combine(backups!, time.ToString("[yyyy_MMdd_HHmmss]", CultureInfo.InvariantCulture) + Path.GetFileName(file));

    private static bool CopyNew(string file, string copy)
    {
        if (copy.ExistsAsFile())
            return false;
        File.Copy(file, copy);
        return true;
    }
}
