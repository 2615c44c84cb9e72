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
