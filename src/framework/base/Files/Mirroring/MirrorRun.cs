using System.Text.RegularExpressions;

namespace MLib.Files;

/// <summary>The work of one <see cref="SyncEx.Start()"/>.</summary>
internal sealed class MirrorRun(SyncEx mirror, string rootSrc, string rootDst, InputParamsEx options, SyncResultsEx results)
{
    private readonly IKXLogger? logger = mirror.Logger;

    /// <summary>Where case makes no difference, a file whose name only changed its case is no other file.</summary>
    private static readonly StringComparer names =
        OperatingSystem.IsWindows() ? StringComparer.OrdinalIgnoreCase : StringComparer.Ordinal;

    public void Folder(DirectoryInfo source, DirectoryInfo destination)
    {
        if (!destination.Exists)
        {
            logger?.Trace("Creating directory: {0}", destination.FullName);
            destination.Create();
            results.DirectoriesCreated++;
        }
        Files(source, destination);
        Folders(source, destination);
    }

    private void Files(DirectoryInfo source, DirectoryInfo destination)
    {
        var old = mirror.GetFiles(rootSrc, destination, null, results).ToDictionary(static file => file.Name, names);
        foreach (var file in mirror.GetFiles(rootSrc, source, options, results))
        {
            var target = Path.Combine(destination.FullName, file.Name);
            if (!old.Remove(file.Name, out var copy) && Directory.Exists(target))
                DeleteFolders([new(target)]);
            Copy(file, copy, target);
        }
        foreach (var file in ToDelete(old.Values, options.DeleteExcludeFiles))
        {
            logger?.Warn("删除文件: {0} ", file.FullName);
            file.DeleteWhole();
            results.FilesDeleted++;
        }
    }

    private void Folders(DirectoryInfo source, DirectoryInfo destination)
    {
        var old = mirror.GetDirectories(rootSrc, destination, null, results).ToDictionary(static folder => folder.Name, names);
        foreach (var folder in mirror.GetDirectories(rootSrc, source, options, results))
        {
            if (old.Remove(folder.Name, out var copy) && copy.LinkTarget is not null)
                copy.Delete();
            Folder(folder, new(Path.Combine(destination.FullName, folder.Name)));
        }
        DeleteFolders(old.Values);
    }

    private void DeleteFolders(IEnumerable<DirectoryInfo> rest)
    {
        foreach (var folder in ToDelete(rest, options.DeleteExcludeDirs).Cast<DirectoryInfo>())
        {
            logger?.Warn("删除目录: {0} ", folder.FullName);
            mirror.DeleteDirectory(folder);
            results.DirectoriesDeleted++;
        }
    }

    private void Copy(FileInfo file, FileInfo? copy, string target)
    {
        var content = file.ResolveLinkTarget(returnFinalTarget: true) as FileInfo ?? file;
        if (copy is { LinkTarget: null } && copy.Length == content.Length
            && copy.LastWriteTimeUtc == content.LastWriteTimeUtc && copy.Attributes == content.Attributes)
        {
            results.FilesSame++;
            return;
        }
        // Copying to a link would write where it leads.
        if (copy is { LinkTarget: not null })
            copy.Delete();
        else
            copy?.AllowWriting();
        logger?.Info("{0}: {1}", copy is null ? "新建" : "更新", target);
        File.Copy(content.FullName, target, overwrite: true);
        File.SetAttributes(target, content.Attributes);
        if (copy is null)
            results.FilesNew++;
        else
            results.FilesUpdated++;
    }

    private IEnumerable<FileSystemInfo> ToDelete(IEnumerable<FileSystemInfo> rest, Regex[]? keep) =>
        options.DeleteFromDest
            ? rest.Where(one => !SyncEx.ShouldExclude(keep, null, rootDst.GetRelativePath(one.FullName)))
            : [];
}
