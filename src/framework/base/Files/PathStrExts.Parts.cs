using System.Diagnostics.CodeAnalysis;

namespace MLib.Files;

public static partial class PathStrExts
{
    public static string AddDirEndSlash(this string path) => EndsInSeparator(path) ? path : path + "/";

    /// <summary>Only for a folder that is there.</summary>
    [return: NotNullIfNotNull(nameof(folder))]
    public static string? SafeAddDirEndTagForFolder(this string? folder) => folder.ExistsAsFolder() ? folder.AddDirEndSlash() : folder;

    public static string RemoveDirEndTag(this string folder) => EndsInSeparator(folder) ? folder[..^1] : folder;

    [return: NotNullIfNotNull(nameof(folder))]
    public static string? RemoveDirStartTag(this string? folder) => folder is ['/' or '\\', ..] ? folder[1..] : folder;

    public static string AddExtIfNotHas(this string path, string ext) => path.EndsWithIgnoreCase(ext) ? path : path + ext;

    /// <summary>The ending with its dot, or nothing.</summary>
    public static string Ext(this string path) => Path.GetExtension(path);

    public static string NameWithoutExt(this string path) => Path.GetFileNameWithoutExtension(path);
    public static string ShortName(this string path) => Path.GetFileName(path);
    public static string FolderShortName(this string folderName) => new DirectoryInfo(folderName).Name;
    public static string? PathRoot(this string path) => Path.GetPathRoot(path);

    /// <summary>The ending stays.</summary>
    public static string ReplaceFileName(this string path, string newName) => path.GetDir().StandardSub(newName + path.Ext());

    /// <inheritdoc cref="ReplaceFileName(string, string)"/>
    public static string ReplaceFileName(this string path, Func<string, string> nameConv) =>
        path.ReplaceFileName(nameConv(path.NameWithoutExt()));

    /// <inheritdoc cref="ReplaceFileName(string, string)"/>
    public static string ReplaceFileName<T>(this string path, T state, Func<T, string, string> nameConv) =>
        path.ReplaceFileName(nameConv(state, path.NameWithoutExt()));

    /// <param name="ext">With its dot.</param>
    public static string ReplaceFileExt(this string path, string ext) => path.GetDir().StandardSub(path.NameWithoutExt() + ext);

    /// <summary>Changes the text only, and only where there is an ending.</summary>
    public static string ReplaceFileExt1(this string path, string ext) =>
        path.Ext().NotEmpty() ? Path.ChangeExtension(path, null) + ext : path;

    public static IEnumerable<string> EnumAllNamesOfFile(this string file) => file.ToFileInfo().EnumAllNamesOfFile();

    /// <summary>The file's name without its ending, then the names of its folders up to the root.</summary>
    public static IEnumerable<string> EnumAllNamesOfFile(this FileInfo fi)
    {
        yield return fi.Name.NameWithoutExt();
        for (var folder = fi.Directory; folder is not null; folder = folder.Parent)
            yield return folder.Name;
    }

    private static bool EndsInSeparator(string path) => path.Length > 0 && path[^1] is '/' or '\\';
}
