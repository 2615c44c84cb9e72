using System.Diagnostics;
using System.IO.Enumeration;
using ICSharpCode.SharpZipLib.Zip;
using MLib.Files;

namespace MLib;

/// <summary>Zips and unzips folders. An object holds the choices, and can be used again and again.</summary>
public sealed class KXFastZip
{
    private const int Level = 6;

    private static readonly IKXLogger defaultLogger = KXLogManager.GetLogger("KXZip");

    /// <summary>Zipping leaves out the files and folders for whose full path this is true.</summary>
    public Predicate<string>? IgnoreDelegate { get; set; }

    /// <summary>Zipping takes hidden files and folders too.</summary>
    public bool IncludeHidden { get; set; }

    /// <summary>Unzipping leaves files alone that are the same already.</summary>
    public bool CheckCrcBeforeOverwrite { get; set; }

    /// <summary>Unzipping deletes the files in the folder that aren't in the archive.</summary>
    public bool CleanDstFolder { get; set; }

    /// <summary>Whether files that can't be deleted stay, without an error.</summary>
    public bool SafeClean { get; set; }

    public static KXFastZip CreateIgnoreMetaFile() => new() { IgnoreDelegate = IgnoreMeta };

    public static bool IgnoreMeta(string fileName) =>
        Path.GetExtension(fileName).Equals(".meta", StringComparison.OrdinalIgnoreCase);

    public static long Crc32(byte[] buffer) => MLib.Crc32.GetCrc32(buffer);

    public void ZipFolder(string folderToZip, string zipedFile, string? password)
    {
        Mini.ThrowIfFalse(Directory.Exists(folderToZip), "无法压缩, 目录不存在。[{0}]", folderToZip);
        // Before the archive is begun, which may be in the same folder.
        var files = FilesToZip(new DirectoryInfo(folderToZip)).ToList();
        zipedFile.ReplaceBy(archive => Write(archive, folderToZip, files, password));
    }

    public void ZipFile(string fileToZip, string zipedFile, string? password)
    {
        Mini.ThrowIfFalse(fileToZip.ExistsAsFile(), "无法压缩, 文件不存在。[{0}]", fileToZip);
        zipedFile.ReplaceBy(archive => Write(archive, fileToZip.ParentFolder(), [fileToZip.FullPathG()], password));
    }

    public void Zip(string pathToZip, string zipedFile, string? password)
    {
        if (Directory.Exists(pathToZip))
            ZipFolder(pathToZip, zipedFile, password);
        else if (pathToZip.ExistsAsFile())
            ZipFile(pathToZip, zipedFile, password);
        else
            throw new Exception($"[{pathToZip}]不存在，无法压缩。");
    }

    public byte[] Zip(string pathToZip, string? password)
    {
        var archive = Path.GetTempFileName();
        try
        {
            Zip(pathToZip, archive, password);
            return File.ReadAllBytes(archive);
        }
        finally
        {
            Mini.EatException(() => File.Delete(archive));
        }
    }

    /// <summary>
    /// Without what is behind linked folders: that isn't in this one, or would come again without end. Nor with links to files
    /// that are gone, or to themselves.
    /// </summary>
    private IEnumerable<string> FilesToZip(DirectoryInfo folder)
    {
        foreach (var one in folder.EnumerateFileSystemInfos())
        {
            if (IgnoreDelegate?.Invoke(one.FullName) == true || (!IncludeHidden && one.Attributes.HasFlag(FileAttributes.Hidden)))
                continue;
            if (one is not DirectoryInfo inner)
            {
                if (!one.IsDeadLink())
                    yield return one.FullName;
            }
            else if (inner.LinkTarget is null)
                foreach (var file in FilesToZip(inner))
                    yield return file;
        }
    }

    private static void Write(Stream archive, string root, List<string> files, string? password)
    {
        using var zip = new ZipOutputStream(archive) { Password = password };
        zip.SetLevel(Level);
        foreach (var file in files)
        {
            // Others may be writing it.
            using var source = new FileStream(file, FileMode.Open, FileAccess.Read, FileShare.ReadWrite);
            var content = source.ReadToEnd();
            zip.PutNextEntry(new ZipEntry(Path.GetRelativePath(root, file).Replace('\\', '/'))
            {
                IsUnicodeText = true,
                DateTime = File.GetLastWriteTimeUtc(file),
                Size = content.Length,
                Crc = Crc32(content),
            });
            zip.Write(content);
        }
    }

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
        using (inputStream)
        using (var zip = Open(inputStream, password))
            foreach (ZipEntry entry in zip)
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
                if (!same)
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

    /// <summary>The list of files is at an archive's end: only there are the sizes of those that came through a pipe.</summary>
    private static ZipFile Open(Stream archive, string? password)
    {
        if (!archive.CanSeek)
            archive = new MemoryStream(archive.ReadToEnd());
        // For the library that is an archive without files.
        Mini.ThrowIfTrue(archive.Length == 0, "压缩包是空的");
        return new(archive) { Password = password };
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

    /// <summary>The library doesn't look whether the file is whole.</summary>
    private static void Extract(ZipFile zip, ZipEntry entry, Stream file)
    {
        using var content = zip.GetInputStream(entry);
        var buffer = new byte[32_768];
        var (size, crc) = (0L, 0u);
        while (content.Read(buffer) is > 0 and var count)
        {
            file.Write(buffer, 0, count);
            size += count;
            crc = MLib.Crc32.Continue(crc, buffer.AsSpan(0, count));
        }
        if (size != entry.Size || crc != entry.Crc)
            throw new InvalidDataException($"压缩包里的[{entry.Name}]已损坏：{size:N0}/{entry.Size:N0}字节");
    }

    private static bool IsSame(string path, ZipEntry entry) =>
        new FileInfo(path).Length == entry.Size && FileCrc32Utils.GetFileCrc32(path) == entry.Crc;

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
