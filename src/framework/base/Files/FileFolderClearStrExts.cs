using System.Diagnostics.CodeAnalysis;

namespace MLib.Files;

/// <summary>Deletes files and folders. Of a link only the link goes.</summary>
public static class FileFolderClearStrExts
{
    /// <summary>Deletes a file; one that is missing, folder and all, is no error.</summary>
    [return: NotNullIfNotNull(nameof(path))]
    public static string? Delete(this string? path)
    {
        try
        {
            if (path is not null)
                File.Delete(path);
        }
        catch (DirectoryNotFoundException) { }
        return path;
    }

    [return: NotNullIfNotNull(nameof(path))]
    public static string? SafeDeleteFile(this string? path)
    {
        Mini.EatException(() => path.Delete());
        return path;
    }

    /// <summary>With all that is in it.</summary>
    public static void DelFolder(this string? folder)
    {
        if (folder.ExistsAsFolder())
            Directory.Delete(folder, recursive: true);
    }

    /// <inheritdoc cref="DelFolder"/>
    public static void SafeDelFolder(this string? folder) => Mini.EatException(folder.DelFolder);

    /// <summary>Leaves the folders in it alone.</summary>
    public static void ClearDirectoryFilesOnly(this string? dir) => dir.GetTopFiles().ForEachG(static file => file.Delete());

    /// <summary>Deletes what is in the folder, write-protected or not.</summary>
    public static string ClearDirectory(this string folder)
    {
        if (folder.ExistsAsFolder())
            foreach (var one in new DirectoryInfo(folder).GetFileSystemInfos())
                one.DeleteWhole();
        return folder;
    }

    /// <summary>As <see cref="ClearDirectory"/>, for a folder in use that will be free soon. Blocks the thread.</summary>
    public static string RetriedClearDirectory(this string folder, int tryCount = 3, int delayms = 500) =>
        Patience.Retry(folder.ClearDirectory, tryCount, delayms);

    /// <summary>Deletes what it can.</summary>
    /// <param name="keepFolder">Deletes only the files, at all levels.</param>
    /// <returns>What couldn't be deleted; null when nothing is left.</returns>
    public static string[]? SafeClearDirectory(this string folder, bool keepFolder = false)
    {
        if (!folder.ExistsAsFolder())
            return null;
        IEnumerable<FileSystemInfo> all = folder.GetAllFiles();
        if (!keepFolder)
            all = all.Concat(new DirectoryInfo(folder).GetDirectories().Reverse());
        string[] failed = [.. all.Where(static one => !TryDelete(one)).Select(static one => one.FullName)];
        return failed.Length == 0 ? null : failed;
    }

    /// <summary>Deletes what it can and tells whether that was all.</summary>
    /// <param name="onSomeFail">Gets a text that lists the rest.</param>
    public static bool SafeClearDirectory(this string folder, Action<string> onSomeFail)
    {
        if (folder.SafeClearDirectory() is not { } failed)
            return true;
        onSomeFail("删除如下文件或者目录失败：" + failed.JoinC(Environment.NewLine));
        return false;
    }

    public static void Empty(this DirectoryInfo directory)
    {
        foreach (var file in directory.GetFiles())
            file.Delete();
        foreach (var folder in directory.GetDirectories())
            folder.Delete(recursive: true);
    }

    /// <summary>Deletes what compilers left below a folder, in "obj" and "bin".</summary>
    public static void ClearSolution(this string dir, Action<string> callBack)
    {
        foreach (var folder in new DirectoryInfo(dir).Folders().Where(static one => one.Name is "obj" or "bin").ToList())
        {
            var name = dir.GetRelativePath(folder.FullName);
            try
            {
                folder.Delete(recursive: true);
                callBack($"{name} deleted.");
            }
            catch (Exception e)
            {
                callBack($"{name} 删除失败： {e}");
            }
        }
    }

    /// <summary>A file, a folder with all that is in it, or a link; write-protected or not.</summary>
    internal static void DeleteWhole(this FileSystemInfo entry)
    {
        if (entry.LinkTarget is null)
        {
            entry.AllowWriting();
            if (entry is DirectoryInfo folder)
                foreach (var one in folder.GetFileSystemInfos())
                    one.DeleteWhole();
        }
        entry.Delete();
    }

    internal static void AllowWriting(this FileSystemInfo entry)
    {
        if (entry.Attributes.HasFlag(FileAttributes.ReadOnly))
            entry.Attributes &= ~FileAttributes.ReadOnly;
    }

    private static bool TryDelete(FileSystemInfo entry) => Mini.DefaultOnException(false, () =>
    {
        entry.DeleteWhole();
        return true;
    });
}

internal static class Patience
{
    /// <summary>Tries again after a pause, for files that others hold for a moment. The last error gets through.</summary>
    public static T Retry<T>(Func<T> work, int retries, int pauseMS)
    {
        for (; ; retries--)
        {
            try { return work(); }
            catch (Exception) when (retries > 0) { Thread.Sleep(pauseMS); }
        }
    }
}
