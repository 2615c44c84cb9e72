using System.Text.RegularExpressions;

namespace MLib.Files;

/// <summary>
/// Copies what is new or changed in a tree of folders to another one, and deletes there what the first one doesn't have,
/// if it is asked to. Links to folders belong to no tree: they are skipped in the source and give way in the destination.
/// For one thread at a time.
/// </summary>
public class SyncEx
{
    private static readonly string[] usage =
    [
        "Usage: ",
        "mirror [options] <source directory tree> <destination directory tree>",
        "Where options are:",
        "\t-d\tDelete files and directories in destination which do not appear in source",
        "\t-xf <filespec,filespec...>\tExclude files from source that match any of the filespecs",
        "\t-xd <filespec,filespec...>\tExclude directories from source that match any of the filespecs",
        "\t-xh\tExclude hidden files and directory from source",
        "\t-if <filespec,filespec...>\tOnly include files from source that match one of the filespecs",
        "\t-id <filespec,filespec...>\tOnly include directories from source that match one of the filespecs",
        "\t-ndf <filespec,filespec...>\tExclude files from deletion that match any of the filespecs",
        "\t-ndd <filespec,filespec...>\tExclude directories from deletion that match any of the filespecs",
        "",
        "Include/exclude files options (-if and -xf) may not be combined.",
        "Include/exclude directories options (-id and -xd) may not be combined.",
        "Exclude-from-deletion options (-ndf and -ndd) require deletion (-d) enabled.",
    ];

    public SyncEx() { }

    public SyncEx(string sourceDirectory, string destinationDirectory)
    {
        SourceDirectory = new(sourceDirectory);
        DestinationDirectory = new(destinationDirectory);
    }

    public IKXLogger? Logger { get; set; }
    public virtual DirectoryInfo? SourceDirectory { get; set; }
    public virtual DirectoryInfo? DestinationDirectory { get; set; }
    public InputParamsEx Configuration { get; set; } = new();

    public virtual SyncResultsEx Start(InputParamsEx configuration)
    {
        Configuration = configuration;
        return Start();
    }

    /// <summary>Ends at the first error, with a part of the work done.</summary>
    public virtual SyncResultsEx Start()
    {
        var results = new SyncResultsEx();
        var (source, destination) = (SourceDirectory!.FullName, DestinationDirectory!.FullName);
        if (Validate(source, destination, Configuration))
            ProcessDirectory(source, destination, source, destination, Configuration, results);
        return results;
    }

    /// <summary>False when there is nothing to mirror or nobody can tell what to leave out; other mistakes are errors.</summary>
    public bool Validate(string srcDir, string destDir, InputParamsEx parameters)
    {
        if (parameters is { IncludeFiles: not null, ExcludeFiles: not null } or { IncludeDirs: not null, ExcludeDirs: not null })
        {
            PrintUsage();
            return false;
        }
        Mini.ThrowIfTrue(destDir.IsSubOf(srcDir) || srcDir.IsSubOf(destDir),
            $"source directory {srcDir.FullPathG()} and destination directory {destDir.FullPathG()} cannot contain each other");
        Mini.ThrowIfTrue(!parameters.DeleteFromDest && (parameters.DeleteExcludeFiles ?? parameters.DeleteExcludeDirs) is not null,
            " exclude-from-deletion options (-ndf and -ndd) require deletion (-d) enabled.");
        if (srcDir.ExistsAsFolder())
            return true;
        Logger?.Warn("source directory {0} not found", srcDir);
        return false;
    }

    /// <summary>Mirrors one folder of the source with all that is in it.</summary>
    public void ProcessDirectory(
        string rootSrc, string rootDst, string srcDir, string destDir, InputParamsEx inputParams, SyncResultsEx results) =>
        new MirrorRun(this, rootSrc, rootDst, inputParams, results).Folder(new(srcDir), new(destDir));

    /// <summary>Deletes a folder with all that is in it, read-only or not.</summary>
    public virtual void DeleteDirectory(DirectoryInfo directory) => directory.DeleteWhole();

    /// <summary>The files of a folder, without those that are left out.</summary>
    /// <param name="inputParams">None for the destination, of which nothing is left out.</param>
    public virtual IEnumerable<FileInfo> GetFiles(string rootSrc, DirectoryInfo directoryInfo, InputParamsEx? inputParams, SyncResultsEx results)
    {
        var all = directoryInfo.GetFiles();
        if (inputParams is null)
            return all;
        var taken = all.Where(one => !one.IsDeadLink()
            && !IsLeftOut(one, rootSrc, inputParams.ExcludeHidden, inputParams.ExcludeFiles, inputParams.IncludeFiles)).ToList();
        results.FilesIgnored += all.Length - taken.Count;
        return taken;
    }

    /// <summary>The folders in a folder, without those that are left out.</summary>
    /// <inheritdoc cref="GetFiles"/>
    public virtual IEnumerable<DirectoryInfo> GetDirectories(string rootSrc, DirectoryInfo directoryInfo, InputParamsEx? inputParams, SyncResultsEx results)
    {
        var all = directoryInfo.GetDirectories();
        if (inputParams is null)
            return all;
        var taken = all.Where(one => one.LinkTarget is null
            && !IsLeftOut(one, rootSrc, inputParams.ExcludeHidden, inputParams.ExcludeDirs, inputParams.IncludeDirs)).ToList();
        results.DirectoriesIgnored += all.Length - taken.Count;
        return taken;
    }

    /// <summary>Only the patterns of one list count: what to leave out, or else what alone to take.</summary>
    public static bool ShouldExclude(Regex[]? excludeList, Regex[]? includeList, string name) =>
        excludeList is not null
            ? excludeList.Any(one => one.IsMatch(name))
            : includeList is not null && !includeList.Any(one => one.IsMatch(name));

    public static void PrintUsage() => usage.ForEachG(static line => Mini.WriteLine(line));

    private static bool IsLeftOut(FileSystemInfo one, string rootSrc, bool excludeHidden, Regex[]? exclude, Regex[]? include) =>
        (excludeHidden && one.Attributes.HasFlag(FileAttributes.Hidden)) || ShouldExclude(exclude, include, rootSrc.GetRelativePath(one.FullName));
}

/// <summary>
/// What a mirror leaves out. The patterns look anywhere in a path as "sub/a.txt", seen from the source's root or, where
/// they protect from deletion, from the destination's.
/// </summary>
public sealed class InputParamsEx
{
    /// <summary>Skips hidden files and folders of the source.</summary>
    public bool ExcludeHidden { get; set; }

    /// <summary>Deletes what the source doesn't have, or what is left out of it.</summary>
    public bool DeleteFromDest { get; set; }

    // Of each kind of pattern only one may be given: what to leave out, or what alone to take.
    public Regex[]? ExcludeFiles { get; set; }
    public Regex[]? ExcludeDirs { get; set; }
    public Regex[]? IncludeFiles { get; set; }
    public Regex[]? IncludeDirs { get; set; }

    public Regex[]? DeleteExcludeFiles { get; set; }
    public Regex[]? DeleteExcludeDirs { get; set; }

    public bool AreSourceFilesFiltered =>
        ExcludeHidden || (ExcludeFiles ?? ExcludeDirs ?? IncludeFiles ?? IncludeDirs) is not null;
}

/// <summary>How many files and folders a mirror found and changed.</summary>
public sealed class SyncResultsEx
{
    public int FilesNew { get; set; }
    public int FilesUpdated { get; set; }
    public int FilesSame { get; set; }
    public int FilesDeleted { get; set; }
    public int FilesIgnored { get; set; }
    public int DirectoriesCreated { get; set; }
    public int DirectoriesDeleted { get; set; }
    public int DirectoriesIgnored { get; set; }

    /// <summary>What isn't 0, in words.</summary>
    public string Info
    {
        get
        {
            (string What, int Count)[] counts =
            [
                ("新建", FilesNew), ("更新", FilesUpdated), ("删除", FilesDeleted), ("保持", FilesSame), ("忽略", FilesIgnored),
                ("目录删除", DirectoriesDeleted), ("目录忽略", DirectoriesIgnored),
            ];
            var text = string.Concat(counts.Where(static one => one.Count > 0).Select(static one => $"{one.What}[{one.Count}] "));
            return text.NotEmpty() ? text : "目录同步没有任何操作";
        }
    }
}

public static class EasySyncEx
{
    /// <summary>
    /// Makes a folder the same as another one, without its hidden files: copies what is new or changed and deletes all else.
    /// </summary>
    public static void Mirror(string src, string dst, IKXLogger? logger = null)
    {
        var results = new SyncEx(src, dst) { Logger = logger }.Start(new() { ExcludeHidden = true, DeleteFromDest = true });
        logger?.Info(results.Info);
    }
}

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
