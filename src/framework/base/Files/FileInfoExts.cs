using System.Diagnostics.CodeAnalysis;
using System.Security.Cryptography;

namespace MLib.Files;

public static class FileInfoExts
{
    /// <summary>As a file or a folder.</summary>
    public static bool Exists([NotNullWhen(true)] this string? path) => Path.Exists(path);

    public static bool ExistsAsFile([NotNullWhen(true)] this string? path) => File.Exists(path);

    public static bool IsHidden(this string? path) =>
        path.Exists() ? File.GetAttributes(path).HasFlag(FileAttributes.Hidden) : throw new Exception($"路径不存在 [{path}]");

    /// <summary>For a link, that of the file it leads to.</summary>
    public static long FileSize(this string path)
    {
        var file = path.ToFileInfo();
        return (file.ResolveLinkTarget(returnFinalTarget: true) as FileInfo ?? file).Length;
    }

    /// <summary>Whether it leads to nothing, or to itself.</summary>
    public static bool IsDeadLink(this FileSystemInfo one)
    {
        try
        {
            return one.LinkTarget is not null && one.ResolveLinkTarget(returnFinalTarget: true) is not { Exists: true };
        }
        catch (IOException)
        {
            return true;
        }
    }

    public static long SafeFileSize(this string? path) => path.ExistsAsFile() ? path.FileSize() : 0;

    public static string FileNameWithOutExtension(this string file) => Path.GetFileNameWithoutExtension(file);
    public static string GetFileExtension(this string file) => Path.GetExtension(file);
    public static FileInfo ToFileInfo(this string file) => new(file);
    public static string GetDir(this string file) => file.ToFileInfo().DirectoryName!;

    /// <summary>Puts something behind the name, in front of the last dot.</summary>
    public static string AddSufToFileName(this string file, string suf) =>
        Path.ChangeExtension(file, null) + suf + Path.GetExtension(file);

    public static DateTime LastWriteTime(this string? path) => path.LastWriteTimeUTC().ToLocalTime();

    public static DateTime LastWriteTimeUTC(this string? path) =>
        path.Exists() ? File.GetLastWriteTimeUtc(path) : throw new Exception($"{path}不存在");

    /// <param name="isA">Upper-case digits.</param>
    public static string FileMD5(this string file, bool isA = true) => file.FileMD5Bin().ToHex(isA);

    public static byte[] FileMD5Bin(this string file)
    {
        using var stream = file.OpenReadStream();
        return MD5.HashData(stream);
    }

    /// <summary>As <see cref="FileMD5"/>, also while somebody writes the file.</summary>
    public static string FileMD5Ex(this string file, bool isA = true)
    {
        using var stream = FileReadExts.OpenShared(file);
        return MD5.HashData(stream).ToHex(isA);
    }

    /// <summary>As <see cref="FileMD5Ex"/>, for a file that may be locked for a moment. Blocks the thread.</summary>
    public static string FileMD5ExWithRetry(this string file, int retryMS = 500, int retryCount = 5, bool isA = true) =>
        Patience.Retry(() => file.FileMD5Ex(isA), retryCount, retryMS);

    public static bool SameContentAs(this string file1, string file2) => file1.FileMD5() == file2.FileMD5();
}
