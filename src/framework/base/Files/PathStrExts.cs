using System.Diagnostics.CodeAnalysis;

namespace MLib.Files;

/// <summary>
/// Puts paths together and takes them apart. What returns a whole path resolves ".." as the platform does; the others only
/// look at the characters, take both slashes for separators and add "/".
/// </summary>
public static class PathStrExts
{
    /// <summary>The absolute path of <paramref name="sub"/> below a folder. One leading separator doesn't make it a root.</summary>
    public static string StandardSub(this string path, string sub) =>
        Path.GetFullPath(Path.Combine(path, sub is ['/' or '\\', ..] ? sub[1..] : sub));

    public static string Sub(this string path, string sub) => path.StandardSub(sub);

    /// <param name="args">Fill in <paramref name="sub"/>, if there are any.</param>
    public static string Sub(this string path, string sub, params object?[] args) => path.StandardSub(sub.f(args));

    public static List<string> SubMulti(this string path, IEnumerable<string> subs) => [.. subs.Select(path.StandardSub)];

    public static string ParentFolder(this string path) => path.StandardSub("..");
    public static string FullPathG(this string path) => Path.GetFullPath(path);

    /// <summary>The way from a folder to a file, with "/" on every platform.</summary>
    public static string GetRelativePath(this string folder, string filespec) =>
        Path.GetRelativePath(folder, filespec).Replace(Path.DirectorySeparatorChar, '/');

    public static string RelativeOf(this string sub, string parent) => parent.GetRelativePath(sub);

    /// <summary>A folder is below itself; what is no path is nowhere.</summary>
    public static bool IsSubOf([NotNullWhen(true)] this string? sub, [NotNullWhen(true)] string? baseFolder) =>
        sub.Visible() && baseFolder.Visible()
        && Mini.DefaultOnException(false, () => AsFolder(sub).StartsWithG(AsFolder(baseFolder)));

    /// <summary>Joins two texts with one separator between them.</summary>
    public static string EasySub(this string? dir, string? file)
    {
        var separated = dir is [.., '/' or '\\'];
        if (file is ['/' or '\\', ..])
            return separated ? dir + file[1..] : dir + file;
        return separated ? dir + file : dir + (dir!.Contains('\\') ? '\\' : '/') + file;
    }

    public static void AssertFolderExists(this string? f) => Mini.ThrowIfFalse(f.ExistsAsFolder(), $"目录不存在[{f}]");

    private static string AsFolder(string path) => path.FullPathG().AddDirEndSlash().Replace('\\', '/');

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
