using System.Diagnostics.CodeAnalysis;

namespace MLib.Files;

/// <summary>
/// Folders and what is in them. At all levels means without linked folders: what is behind them belongs to another tree, or
/// to this one again.
/// </summary>
public static class FolderStrExts
{
    public static bool ExistsAsFolder([NotNullWhen(true)] this string? path) => Directory.Exists(path);

    /// <summary>Does nothing for a blank path.</summary>
    [return: NotNullIfNotNull(nameof(path))]
    public static string? CreateDir(this string? path)
    {
        if (path.Visible())
            Directory.CreateDirectory(path);
        return path;
    }

    /// <summary>
    /// Nobody else can look into the folder from now on, even if it was there before. A disk that knows no such rights has a usual one,
    /// and on Windows the folder above decides.
    /// </summary>
    public static string CreatePrivateDir(this string path)
    {
        Directory.CreateDirectory(path);
        Mini.EatException(() =>
        {
            if (!OperatingSystem.IsWindows())
                File.SetUnixFileMode(path, UnixFileMode.UserRead | UnixFileMode.UserWrite | UnixFileMode.UserExecute);
        });
        return path;
    }

    /// <summary>Nothing when there is no such folder.</summary>
    public static FileInfo[] GetFiles(this string? folder, string pattern, SearchOption option) =>
        folder.ExistsAsFolder() ? [.. new DirectoryInfo(folder).Files(pattern, option)] : [];

    public static FileInfo[] GetTopFiles(this string? folder, string pattern = "*") =>
        folder.GetFiles(pattern, SearchOption.TopDirectoryOnly);

    public static FileInfo[] GetAllFiles(this string? folder) => folder.GetFiles("*", SearchOption.AllDirectories);

    public static FileInfo[] GetFileInfosByExtension(this string? folder, string extensionWithOutDot, SearchOption option) =>
        folder.GetFiles("*." + extensionWithOutDot, option);

    public static string[] GetFilesByExtension(this string? folder, string extensionWithOutDot, SearchOption option) =>
        Array.ConvertAll(folder.GetFileInfosByExtension(extensionWithOutDot, option), static file => file.FullName);

    public static string[] GetXLSXFiles(this string? folder) => folder.GetFilesByExtension("xlsx", SearchOption.AllDirectories);
    public static string[] GetXMLFilesTopOnly(this string? folder) => folder.GetFilesByExtension("xml", SearchOption.TopDirectoryOnly);

    public static bool DirEmpty(this string src) => !Directory.EnumerateFileSystemEntries(src).Any();

    /// <summary>All files below it, in bytes; 0 when there is no such folder.</summary>
    public static long FolderSizeG(this string? folder) => folder.GetAllFiles().Sum(static file => file.Length);

    public static string SafeFolderSizeG(this string? folder) =>
        Mini.DefaultOnException("ERR", () => folder.FolderSizeG().ToMBKBB());

    /// <summary>The folders below it that hold files, and itself, the largest first.</summary>
    public static List<FolderSizeInfo> AllFolderSize(this string folder) =>
    [
        .. new DirectoryInfo(folder).Files("*", SearchOption.AllDirectories)
            .GroupBy(static file => file.DirectoryName!, static file => file.Length)
            .Select(static files => new FolderSizeInfo(files.Key, files.Sum()))
            .OrderByDescending(static one => one.TotalSize),
    ];

    /// <summary>As <see cref="EasySyncEx.Mirror"/>, but the first error ends it without a word.</summary>
    /// <returns>Whether the two are the same now. Only then may the source be deleted.</returns>
    public static bool MirrorFolderTo(this string src, string dst) => src.ExistsAsFolder() && Mini.DefaultOnException(false, () =>
    {
        dst.CreateDir();
        EasySyncEx.Mirror(src, dst);
        return true;
    });

    internal static IEnumerable<FileInfo> Files(this DirectoryInfo folder, string pattern, SearchOption option) =>
        option == SearchOption.TopDirectoryOnly
            ? folder.EnumerateFiles(pattern)
            : folder.Folders().Prepend(folder).SelectMany(one => one.EnumerateFiles(pattern));

    /// <summary>At all levels, each before those in it.</summary>
    internal static IEnumerable<DirectoryInfo> Folders(this DirectoryInfo folder) =>
        folder.EnumerateDirectories().Where(static one => one.LinkTarget is null)
            .SelectMany(static one => one.Folders().Prepend(one));
}

/// <param name="TotalSize">Of the files in the folder itself, in bytes.</param>
public sealed record FolderSizeInfo(string Folder, long TotalSize);
