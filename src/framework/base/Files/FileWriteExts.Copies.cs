using System.Diagnostics.CodeAnalysis;

namespace MLib.Files;

public static partial class FileWriteExts
{
    /// <summary>Never replaces a file.</summary>
    public static void MoveFileTo(this string file, string dst) => File.Move(file, dst.CreateDirForFile());

    public static void CopyFileTo(this string file, string dst, bool overWrite = true) =>
        File.Copy(file, dst.CreateDirForFile(), overWrite);

    /// <summary>False when there is no such file; a copy that fails is an error.</summary>
    public static bool SafeCopyFileTo([NotNullWhen(true)] this string? file, string dst, bool overWrite = true)
    {
        if (!file.ExistsAsFile())
            return false;
        file.CopyFileTo(dst, overWrite);
        return true;
    }

    /// <summary>Gives a file, empty if it is new, the time of another one.</summary>
    public static void Touch(this string src, string tsFile)
    {
        if (!tsFile.Exists())
            tsFile.CreateEmpty();
        tsFile.SetLastWriteTimeAs(src);
    }

    public static void SetLastWriteTime(this string dst, DateTime dt) => File.SetLastWriteTime(dst, dt);
    public static void SetLastWriteTimeAs(this string dst, string src) => dst.SetLastWriteTime(File.GetLastWriteTimeUtc(src));

    /// <summary>The times of its creation and its last change.</summary>
    public static void SetDTFull(this string dst, DateTime dt)
    {
        File.SetCreationTime(dst, dt);
        File.SetLastWriteTime(dst, dt);
    }

    /// <summary>Both times become the one of the other file's last change.</summary>
    public static void SetDTFullAs(this string dst, string src) => dst.SetDTFull(File.GetLastWriteTimeUtc(src));

    public static bool SameLastWriteTimeAs(this string dst, string src) => File.GetLastWriteTimeUtc(dst) == File.GetLastWriteTimeUtc(src);
}
