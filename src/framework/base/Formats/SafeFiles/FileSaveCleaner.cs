using System.Text.RegularExpressions;
using MLib.Files;

namespace KXFrameWork.Common;

/// <summary>Tidies up after <see cref="FileSaver"/> and knows why it fails.</summary>
public static partial class FileSaveCleaner
{
    internal const string TempExtension = "._KXTempFile";
    internal const string DiskFullText = "Win32 IO returned 112";

    private const int DateLength = 18;

    // The numbers of the same two errors on Windows and elsewhere.
    private const int DiskFullWindows = unchecked((int)0x80070070);
    private const int HandleDiskFullWindows = unchecked((int)0x80070027);
    private const int DiskFullUnix = 28;
    private const int SharingViolationWindows = unchecked((int)0x80070020);
    private const int LockViolationWindows = unchecked((int)0x80070021);
    private const int WouldBlockLinux = 11, WouldBlockMac = 35;

    /// <summary>The front of a backup's name.</summary>
    [GeneratedRegex(@"^\[\d\d\d\d_\d\d\d\d_\d\d\d\d\d\d\]")]
    public static partial Regex BkFileDateTimeRegex { get; }

    /// <summary>Deletes what crashes left in a folder of saves. Never throws.</summary>
    public static void ClearTempFile(string path) => Mini.EatException(() =>
    {
        foreach (var file in Directory.GetFiles(path))
            if (Path.GetExtension(file).Equals(TempExtension, StringComparison.OrdinalIgnoreCase))
                Mini.EatException(() => File.Delete(file));
    });

    /// <summary>Keeps the newest backups of each saved file, whatever its format was. Never throws.</summary>
    /// <param name="key">A part of the names of the files to look at.</param>
    /// <returns>How many were too old, and how many of these are gone.</returns>
    public static (int old, int deleted) ClearBakFolder(string path, string key, int maxBkPerfile)
    {
        var (old, deleted) = (0, 0);
        Mini.EatException(() =>
        {
            if (!Directory.Exists(path))
                return;
            var backups = new DirectoryInfo(path).GetFiles()
                .Where(file => file.Name.Contains(key, StringComparison.OrdinalIgnoreCase) && BkFileDateTimeRegex.IsMatch(file.Name))
                .GroupBy(file => Path.GetFileNameWithoutExtension(file.Name)[DateLength..], StringComparer.OrdinalIgnoreCase);
            foreach (var one in backups)
                foreach (var file in one.OrderByDescending(file => file.Name, StringComparer.Ordinal).Skip(maxBkPerfile))
                {
                    old++;
                    Mini.EatException(file.Delete);
                    if (!file.FullName.ExistsAsFile())
                        deleted++;
                }
        });
        return (old, deleted);
    }

    public static bool IsDiskFullException(Exception ex) =>
        ex is IOException && (ex.HResult is DiskFullWindows or HandleDiskFullWindows or DiskFullUnix
            || ex.Message.Contains(DiskFullText, StringComparison.Ordinal));

    /// <summary>Hardly anything can be written there.</summary>
    public static bool IsDiskFull(string folder) => Mini.DefaultOnException(false, () => new DriveInfo(Path.GetFullPath(folder)).AvailableFreeSpace < 1 << 20);

    /// <summary>Somebody else has the file open.</summary>
    public static bool IsSharingViolationException(Exception ex) =>
        ex is IOException && (ex.HResult is SharingViolationWindows or LockViolationWindows or WouldBlockLinux or WouldBlockMac
            || ex.Message.Contains("Sharing violation", StringComparison.Ordinal));

    /// <summary>The letter of the drive; empty where drives have none.</summary>
    public static string GetDiskName(string path)
    {
        var root = path is [_, ':', ..] ? path[..1] : Path.GetPathRoot(path);
        return string.Concat((root ?? "").Where(c => c is not ('\\' or '/' or ':')));
    }
}
