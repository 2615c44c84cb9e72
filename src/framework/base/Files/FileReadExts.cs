using System.Diagnostics.CodeAnalysis;
using System.Text;

namespace MLib.Files;

/// <summary>Reads UTF-8, or what the mark at the beginning of a file says.</summary>
public static class FileReadExts
{
    public static string ReadAllText(this string file) => File.ReadAllText(file);
    public static string ReadAllTextG(this string file) => File.ReadAllText(file);
    public static string ReadAllText(this string file, Encoding enc) => File.ReadAllText(file, enc);
    public static string[] ReadAllLines(this string path) => File.ReadAllLines(path);
    public static string[] ReadAllLine(this FileInfo fi) => File.ReadAllLines(fi.FullName);

    /// <summary>Reads the file even while somebody writes it.</summary>
    public static byte[] ReadAllBytes(this string fileName)
    {
        using var stream = OpenShared(fileName);
        var bytes = new byte[stream.Length];
        var count = stream.ReadAtLeast(bytes, bytes.Length, throwOnEndOfStream: false);
        return count == bytes.Length ? bytes : bytes[..count];
    }

    /// <inheritdoc cref="ReadAllBytes(string)"/>
    public static byte[] ReadAllBytes(this FileInfo fi) => fi.FullName.ReadAllBytes();

    /// <summary>Null when there is no such file.</summary>
    public static byte[]? SafeReadAllBytes(this string? fileName) => fileName.ExistsAsFile() ? fileName.ReadAllBytes() : null;

    /// <summary>Null when there is no such file.</summary>
    public static string? TryReadAllText(this string? file) => file.ExistsAsFile() ? file.ReadAllText() : null;

    public static bool TryReadAllText(this string? file, [NotNullWhen(true)] out string? content) =>
        (content = file.TryReadAllText()) is not null;

    /// <summary>Null when there is no such file or it can't be read, which the logger is told.</summary>
    public static string? SafeReadAllText(this string? file, IKXLogger? logger = null, bool noWarn = true)
    {
        if (!file.ExistsAsFile())
        {
            if (!noWarn)
                logger?.Warn("文件不存在，无法读取 [{0}]", file);
            return null;
        }
        try
        {
            return file.ReadAllText();
        }
        catch (Exception e)
        {
            logger?.Fatal(e, "读文件异常 [{0}]", file);
            return null;
        }
    }

    public static bool SafeReadAllText(
        this string? file, [NotNullWhen(true)] out string? text, IKXLogger? logger = null, bool noWarn = true) =>
        (text = file.SafeReadAllText(logger, noWarn)) is not null;

    /// <summary>Null when there is no such file, or nothing in it.</summary>
    public static string? TryReadFirstLine(this string? file) => file.ExistsAsFile() ? File.ReadLines(file).FirstOrDefault() : null;

    public static StreamReader CreateStreamReader(this string path) => new(path.CreateDirForFile());
    public static StreamWriter CreateStreamWriter(this string path) => new(path.CreateDirForFile(), append: false);

    public static FileStream OpenReadStream(this string path) => File.OpenRead(path);
    public static FileStream OpenReadStream(this string path, int bufSize) =>
        new(path, FileMode.Open, FileAccess.Read, FileShare.Read, bufSize);

    /// <summary>The whole file, in a stream that the caller disposes of.</summary>
    public static KXPooledMemStream ReadToPooledStream(this string path, string owner)
    {
        using var file = path.OpenReadStream();
        var stream = new KXPooledMemStream(checked((int)file.Length), autoTakeOutWhenDispose: false, owner);
        try
        {
            file.DumpToByAP(stream);
            stream.Position = 0;
            return stream;
        }
        catch
        {
            stream.Dispose();
            throw;
        }
    }

    /// <summary>Both are there and hold the same.</summary>
    public static bool FileEquals(this string? path1, string? path2) =>
        path1.ExistsAsFile() && path2.ExistsAsFile() && path1.FileSize() == path2.FileSize()
        && path1.ReadAllBytes().EqualsG(path2.ReadAllBytes());

    internal static FileStream OpenShared(string path) => new(path, FileMode.Open, FileAccess.Read, FileShare.ReadWrite);
}
