using ICSharpCode.SharpZipLib.Zip;
using MLib.Files;

namespace MLib;

/// <summary>Zips and unzips folders. An object holds the choices, and can be used again and again.</summary>
public sealed partial class KXFastZip
{
    private const int Level = 6;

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
}
