using System.Xml;
using System.Xml.Linq;
using MLib.Files;

namespace KXFrameWork.Common;

/// <summary>
/// The folder that a file server shows, and what may be done in it. Paths begin with "/", which is that folder; none leads out
/// of it. A file "__Config_ftp.xml" names folders that are only listed: a virtualFolder with a name and a path for each.
/// </summary>
internal sealed class FtpFolder(string root)
{
    private const string VirtualFolders = "__Config_ftp.xml";

    public readonly record struct Entry(string Name, DateTime Created, long Size, bool IsFolder);

    public bool HasFolder(string path) => PathOf(path).ExistsAsFolder();
    public bool HasFile(string path) => PathOf(path).ExistsAsFile();
    public long SizeOf(string path) => PathOf(path).FileSize();

    public List<Entry> List(string path)
    {
        var folder = PathOf(path);
        if (!folder.ExistsAsFolder())
            return [];
        var info = new DirectoryInfo(folder);
        return
        [
            .. info.EnumerateDirectories().Select(static one => new Entry(one.Name, one.CreationTime, 0, true)),
            .. VirtualIn(folder).Where(static one => one.Path.ExistsAsFolder())
                .Select(static one => new Entry(one.Name, Directory.GetCreationTime(one.Path), 0, true)),
            .. info.EnumerateFiles().Where(static one => !one.Name.Equals(VirtualFolders, StringComparison.OrdinalIgnoreCase))
                .Select(static one => new Entry(one.Name, one.CreationTime, one.Length, false)),
        ];
    }

    public bool CreateFolder(string path) => !HasFolder(path) && PathOf(path).CreateDir().ExistsAsFolder();

    /// <summary>Only an empty one.</summary>
    public bool DeleteFolder(string path)
    {
        if (PathOf(path) == root.FullPathG() || IsVirtual(path) || !HasFolder(path))
            return false;
        Directory.Delete(PathOf(path));
        return true;
    }

    public Stream Read(string path) => new FileStream(PathOf(path), FileMode.Open, FileAccess.Read, FileShare.ReadWrite);

    /// <summary>What was there stays until all of the new content has come, and when that fails.</summary>
    public void Write(string path, Action<Stream> write) => PathOf(path).ReplaceBy(write);

    public bool DeleteFile(string path)
    {
        if (!HasFile(path))
            return false;
        PathOf(path).Delete();
        return true;
    }

    public bool Rename(string from, string to)
    {
        var (source, target) = (PathOf(from), PathOf(to));
        if (IsVirtual(from) || IsVirtual(to) || !source.Exists() || target.Exists())
            return false;
        if (source.ExistsAsFolder())
            Directory.Move(source, target);
        else
            File.Move(source, target);
        return true;
    }

    private bool IsVirtual(string path)
    {
        var full = PathOf(path);
        return !full.ExistsAsFolder() && VirtualIn(full.ParentFolder()).Exists(one => one.Name == full.ShortName());
    }

    private string PathOf(string path)
    {
        var full = Path.TrimEndingDirectorySeparator(root.Sub(path));
        return full.IsSubOf(root) ? full : throw new UnauthorizedAccessException(path);
    }

    private static List<(string Name, string Path)> VirtualIn(string folder) => Mini.DefaultOnException([], () =>
    {
        var file = folder.Sub(VirtualFolders);
        if (!file.ExistsAsFile())
            return [];
        // Anybody who may write here could have sent it; such a reader refuses whatever leads elsewhere.
        using var reader = XmlReader.Create(file);
        return XDocument.Load(reader).Root!.Elements("virtualFolder")
            .Select(static one => ((string?)one.Element("name") ?? "", (string?)one.Element("path") ?? "")).ToList();
    });
}
