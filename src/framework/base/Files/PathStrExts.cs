using System.Diagnostics.CodeAnalysis;

namespace MLib.Files;

/// <summary>
/// Puts paths together and takes them apart. What returns a whole path resolves ".." as the platform does; the others only
/// look at the characters, take both slashes for separators and add "/".
/// </summary>
public static partial class PathStrExts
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
}
