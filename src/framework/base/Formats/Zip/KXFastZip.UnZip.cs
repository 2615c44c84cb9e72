using System.Diagnostics;
using System.IO.Enumeration;
using ICSharpCode.SharpZipLib.Zip;
using MLib.Files;

namespace MLib;

public sealed partial class KXFastZip
{
    private static readonly IKXLogger defaultLogger = KXLogManager.GetLogger("KXZip");

    public void UnZip(byte[] data, string outputFolder, string? password) => UnZip(new MemoryStream(data), outputFolder, password);

    public void UnZip(string fileToUnZip, string outputFolder, string? password)
    {
        Mini.ThrowIfFalse(fileToUnZip.ExistsAsFile(), "[{0}]不存在，无法解压", fileToUnZip);
        UnZip(File.OpenRead(fileToUnZip), outputFolder, password);
    }

    /// <summary>Closes the stream.</summary>
    /// <param name="memo">Stands in front of the line that tells what was done.</param>
    public void UnZip(Stream inputStream, string outputFolder, string? password, string? memo = null, IKXLogger? logger = null)
    {
        var clock = Stopwatch.StartNew();
        var (skipped, overwritten, created) = (new Tally(), new Tally(), new Tally());
        var extracted = new HashSet<string>();
        var root = Directory.CreateDirectory(outputFolder).FullName;
        using (var zip = new ZipInputStream(inputStream) { Password = password })
            while (zip.GetNextEntry() is { } entry)
            {
                var path = PathOf(entry, root);
                if (entry.Name is [.., '/' or '\\'])
                {
                    Directory.CreateDirectory(path);
                    continue;
                }
                extracted.Add(path);
                var exists = path.ExistsAsFile();
                var same = exists && CheckCrcBeforeOverwrite && IsSame(path, entry);
                if (same)
                    zip.DumpTo(Stream.Null);
                else
                    path.ReplaceBy(file => Extract(zip, entry, file));
                (same ? skipped : exists ? overwritten : created).Add(entry.Size);
                File.SetLastWriteTimeUtc(path, entry.DateTime);
            }
        var extra = FilesBelow(root).Where(file => !extracted.Contains(file)).ToList();
        if (CleanDstFolder)
            extra.ForEach(Clean);
        (logger ?? defaultLogger).Info(
            "{7} 压缩包共有[{0}]个文件:[{1}:{8}跳过/{2}:{9}覆盖/{3}:{10}新建/{4}多余{5}]. 耗时[{6:n3}秒]",
            extracted.Count, skipped.Count, overwritten.Count, created.Count, extra.Count,
            extra.Count == 0 ? "" : CleanDstFolder ? "被删除" : "被保留",
            clock.Elapsed.TotalSeconds, memo ?? "", skipped.Bytes.ToMBKBB(), overwritten.Bytes.ToMBKBB(), created.Bytes.ToMBKBB());
    }

    /// <summary>An archive may come from anywhere, and writes nowhere but into the folder.</summary>
    private static string PathOf(ZipEntry entry, string root)
    {
        var path = root.Sub(entry.Name.Replace('\\', '/'));
        var inside = Path.TrimEndingDirectorySeparator(root) + Path.DirectorySeparatorChar;
        Mini.ThrowIfFalse((path + Path.DirectorySeparatorChar).StartsWith(inside, StringComparison.Ordinal),
            "压缩包里的[{0}]不在解压目录之内，拒绝解压。", entry.Name);
        return path;
    }

    /// <summary>The library takes the end of the archive for that of a file that was stored as it is.</summary>
    private static void Extract(ZipInputStream zip, ZipEntry entry, Stream file)
    {
        var size = zip.DumpTo(file);
        if (entry.Size >= 0 && size != entry.Size)
            throw new EndOfStreamException($"压缩包里的[{entry.Name}]不完整：{size:N0}/{entry.Size:N0}字节");
    }

    private static bool IsSame(string path, ZipEntry entry) =>
        entry.HasCrc && new FileInfo(path).Length == entry.Size && FileCrc32Utils.GetFileCrc32(path) == entry.Crc;

    /// <summary>Without what is behind links: that isn't in the folder.</summary>
    private static FileSystemEnumerable<string> FilesBelow(string folder) =>
        new(folder, (ref entry) => entry.ToFullPath(), new EnumerationOptions { RecurseSubdirectories = true, AttributesToSkip = 0 })
        {
            ShouldIncludePredicate = (ref entry) => !entry.IsDirectory,
            ShouldRecursePredicate = (ref entry) => !entry.Attributes.HasFlag(FileAttributes.ReparsePoint),
        };

    private void Clean(string file)
    {
        if (SafeClean)
            Mini.EatException(() => File.Delete(file));
        else
            file.Delete();
    }

    private sealed class Tally
    {
        public int Count { get; private set; }
        public long Bytes { get; private set; }

        public void Add(long bytes)
        {
            Count++;
            Bytes += bytes;
        }
    }
}
