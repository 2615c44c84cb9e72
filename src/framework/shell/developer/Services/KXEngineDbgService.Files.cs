using System.Diagnostics;
using KXFrameWork.Rpc;
using MLib.Files;

namespace KXFrameWork.Common;

public static partial class KXEngineDbgService
{
    /// <summary>The folder itself stays.</summary>
    [KXRPC]
    public static string _KX_Pellix_ClearFolder(bool persistent, string path)
    {
        var folder = PathOf(persistent, path);
        if (folder.SafeClearDirectory() is { } left)
            logger.Warn("清理目录完成[{0}], 无法删除：{1}", folder, string.Join("\r\n", left));
        else
            logger.Info("清理目录完成[{0}]", folder);
        return "success";
    }

    [KXRPC]
    public static string _KX_Pellix_Unzip(bool persistent, string path, bool clearFirst, byte[] data)
    {
        var folder = PathOf(persistent, path);
        Unzip(folder, clearFirst, new MemoryStream(data));
        logger.Info("解压完成，目录[{0}] {1}", folder, folder.SafeFolderSizeG());
        return "success";
    }

    /// <param name="zipFilePath">A whole path on the device.</param>
    [KXRPC]
    public static string _KX_Pellix_UnzipFile(bool persistent, string path, bool clearFirst, string zipFilePath)
    {
        var folder = PathOf(persistent, path);
        Unzip(folder, clearFirst, zipFilePath.OpenReadStream());
        logger.Info("解压[{2}]完成，目录[{0}] {1}", folder, folder.SafeFolderSizeG(), zipFilePath);
        return "success";
    }

    /// <returns>A path a line, seen from the folder.</returns>
    [KXRPC]
    public static string _KX_Pellix_GetAllFiles(bool persistent, string path)
    {
        var folder = PathOf(persistent, path);
        logger.Info("_KX_Pellix_GetAllFiles({0})", folder);
        return string.Join("\r\n", folder.GetAllFiles().Select(file => file.FullName.RelativeOf(folder)));
    }

    [KXRPC]
    public static string _KX_Pellix_FileExist(bool persistent, string path) => PathOf(persistent, path).ExistsAsFile() ? "true" : "false";

    [KXRPC]
    public static byte[] _KX_Pellix_ReadFile(bool persistent, string path)
    {
        var file = PathOf(persistent, path);
        var data = file.ReadAllBytes();
        logger.Info("_KX_Pellix_ReadFile({0}, {1})", file, data.Length.ToMBKBB());
        return data;
    }

    [KXRPC]
    public static string _KX_Pellix_WriteFile(bool persistent, string path, byte[] data) => Told(() =>
    {
        var file = PathOf(persistent, path);
        logger.Info("_KX_Pellix_WriteFile({0}, {1})", file, data.Length.ToMBKBB());
        file.WriteAllBytes(data);
    });

    [KXRPC]
    public static string _KX_Pellix_DelFile(bool persistent, string path) => Told(() =>
    {
        var file = PathOf(persistent, path);
        logger.Info("_KX_Pellix_DelFile [{0}]", file);
        file.Delete();
    });

    /// <returns>Its length and its MD5 sum.</returns>
    [KXRPC]
    public static Boxed<int, byte[]> _KX_Pellix_GetFileInfo(bool persistent, string path)
    {
        var file = PathOf(persistent, path);
        return new((int)file.FileSize(), file.FileMD5Bin());
    }

    /// <returns>For each file its path, seen from the folder, its length and its MD5 sum.</returns>
    [KXRPC]
    public static List<Boxed<string, int, byte[]>> _KX_Pellix_GetFileInfos(bool persistent, string path)
    {
        var folder = PathOf(persistent, path);
        logger.Info("_KX_Pellix_GetFileInfos({0})", folder);
        var clock = Stopwatch.StartNew();
        var progress = new IntervalCtrl(TimeSpan.FromSeconds(0.5), doFirst: false);
        var infos = new List<Boxed<string, int, byte[]>>();
        foreach (var file in folder.GetAllFiles())
        {
            var name = file.FullName.RelativeOf(folder);
            infos.Add(new() { Value1 = name, Value2 = (int)file.Length, Value3 = file.FullName.FileMD5Bin() });
            if (progress.CanDo)
                logger.Info("Working on [{0}] 累计[{1}]", name, infos.Count);
        }
        logger.Info("_KX_Pellix_GetFileInfos耗时[{0}]", clock.Elapsed.FormatTimeSpanShort());
        return infos;
    }

    private static void Unzip(string folder, bool clearFirst, Stream archive)
    {
        // What was there goes when the new files are in their places: the archive may be damaged.
        new KXFastZip { CleanDstFolder = clearFirst }.UnZip(archive, folder, null);
        if (clearFirst)
            logger.Info("清理目录完成[{0}]", folder);
    }

    /// <summary>"success", or what went wrong.</summary>
    private static string Told(Action work)
    {
        try
        {
            work();
            return "success";
        }
        catch (Exception e)
        {
            return e.Message;
        }
    }
}
