using System.Collections.Concurrent;
using System.Diagnostics.CodeAnalysis;

namespace MLib.Files;

/// <summary>Writes UTF-8 without a mark at the beginning. What writes a whole file makes its folder first.</summary>
public static class FileWriteExts
{
    private const string DraftEnd = ".part";

    private static readonly ConcurrentDictionary<string, bool> cleaned = [];

    public static string CreateDirForFile(this string file)
    {
        if (Path.GetDirectoryName(Path.GetFullPath(file)) is { } folder)
            Directory.CreateDirectory(folder);
        return file;
    }

    public static string MakeDirForFile(this string file) => file.CreateDirForFile();

    public static void WriteAllText(this string file, string str) => File.WriteAllText(file.CreateDirForFile(), str);

    /// <summary>Returns the path.</summary>
    public static string WriteAllTextF(this string file, string str)
    {
        file.WriteAllText(str);
        return file;
    }

    /// <summary>Returns the text.</summary>
    public static string SaveToFile(this string data, string filePath)
    {
        filePath.WriteAllText(data);
        return data;
    }

    /// <summary>Returns the path.</summary>
    public static string SaveToFileF(this string data, string filePath) => filePath.WriteAllTextF(data);

    public static string WriteAllBytes(this string file, byte[] data)
    {
        File.WriteAllBytes(file.CreateDirForFile(), data);
        return file;
    }

    /// <summary>Empties a file that is there already.</summary>
    public static void CreateEmpty(this string file) => file.WriteAllBytes([]);

    public static void SaveAllLinesToFileG(this IEnumerable<string>? texts, string file) =>
        File.WriteAllLines(file.CreateDirForFile(), texts ?? []);

    /// <summary>Adds a line; the folder has to be there.</summary>
    public static string AppendToFile(this string str, string file)
    {
        File.AppendAllLines(file, [str]);
        return str;
    }

    /// <inheritdoc cref="AppendToFile"/>
    public static void AppendLine(this string file, string str) => str.AppendToFile(file);

    /// <summary>An empty file that nobody else can open meanwhile; the folder has to be there.</summary>
    public static FileStream CreateFile(this string fileName) => File.Create(fileName);

    /// <summary>An empty file that nobody else can open meanwhile.</summary>
    public static FileStream OpenWriteStream(this string path) => path.CreateDirForFile().CreateFile();

    /// <summary>
    /// Writes beside the file and puts the result in its place at the end: a failure leaves the old one. Of several who write at
    /// once the last one wins.
    /// </summary>
    /// <param name="write">May close the stream.</param>
    public static void ReplaceBy(this string file, Action<Stream> write)
    {
        var folder = Path.GetDirectoryName(Path.GetFullPath(file.CreateDirForFile()))!;
        if (cleaned.TryAdd(folder, true))
            Mini.EatException(() => DeleteOldDrafts(folder));
        var draft = Path.Combine(folder, $".{Guid.NewGuid():N}{DraftEnd}");
        try
        {
            using (var stream = new FileStream(draft, FileMode.CreateNew))
                write(stream);
            // Or a power failure leaves an empty file under the final name.
            using (var written = File.OpenHandle(draft, access: FileAccess.ReadWrite))
                RandomAccess.FlushToDisk(written);
            File.Move(draft, file, overwrite: true);
        }
        catch
        {
            Mini.EatException(() => File.Delete(draft));
            throw;
        }
    }

    /// <summary>Deletes what processes left who were killed while they wrote.</summary>
    private static void DeleteOldDrafts(string folder)
    {
        foreach (var one in new DirectoryInfo(folder).EnumerateFiles("*" + DraftEnd))
        {
            if (one.LastWriteTimeUtc < DateTime.UtcNow.AddDays(-1) && Guid.TryParseExact(one.Name[1..^DraftEnd.Length], "N", out _))
                one.Delete();
        }
    }

    /// <summary>False when it can't be written, which the logger is told.</summary>
    public static bool SafeSaveToFile(this string text, string file, IKXLogger? logger = null) =>
        Try(() => file.WriteAllText(text), file, logger, "写文件异常 [{0}]");

    /// <inheritdoc cref="SafeSaveToFile"/>
    public static bool SafeWriteAllText(this string file, string text, IKXLogger? logger = null) =>
        Try(() => file.WriteAllText(text), file, logger, "写本地文件异常 [{0}]");

    /// <inheritdoc cref="SafeSaveToFile"/>
    public static bool SafeWriteAllBytes(this string file, byte[] text, IKXLogger? logger = null) =>
        Try(() => file.WriteAllBytes(text), file, logger, "写本地文件异常 [{0}]");

    private static bool Try(Action write, string file, IKXLogger? logger, string error)
    {
        try
        {
            write();
            return true;
        }
        catch (Exception e)
        {
            logger?.Fatal(e, error, file);
            return false;
        }
    }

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
