namespace MLib.Files;

public static class PathStrExts
{
    /// <summary>The absolute path of <paramref name="sub"/> below a folder. One leading separator doesn't make it a root.</summary>
    public static string StandardSub(this string path, string sub) =>
        Path.GetFullPath(Path.Combine(path, sub is ['/' or '\\', ..] ? sub[1..] : sub));

    public static string Sub(this string path, string sub) => path.StandardSub(sub);
    public static string ParentFolder(this string path) => path.StandardSub("..");
    public static string FullPathG(this string path) => Path.GetFullPath(path);
}
