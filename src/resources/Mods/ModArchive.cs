using System.IO.Compression;
using MLib.Files;

namespace Corvane.ResourceManager;

/// <summary>
/// An archive of mods, a folder for each, from wherever. It is unpacked beside the mods and only takes their place when all of
/// it is there and whole; until then, and after any failure, the old ones stay.
/// </summary>
internal sealed class ModArchive : IDisposable
{
    /// <summary>In all folders. Each start looks at every one.</summary>
    private const int MostFiles = 100_000;

    private static readonly string unpacked = ModPathHelper.AllModDeployRoot + ".new";

    /// <summary>Fails without having written anything when the archive isn't one of mods, and leaves nothing behind when it is damaged.</summary>
    public ModArchive(byte[] zipped)
    {
        using var archive = Open(zipped);
        var files = archive.Entries.Where(static entry => entry.FullName is not [.., '/' or '\\'])
            .Select(static entry => (Entry: entry, Path: PathOf(entry.FullName))).ToList();
        Mini.ThrowIfTrue(files.Count == 0, "压缩包里没有MOD，拒绝安装。");
        // It may be a few bytes that claim to be a world.
        Mini.ThrowIfTrue(files.Count > MostFiles || files.Sum(static file => (decimal)file.Entry.Length) > MostBytes,
            "压缩包解压后超过{0}个文件或者{1}，拒绝安装。", MostFiles, MostBytes.ToMBKBB());
        unpacked.DelFolder();
        try
        {
            foreach (var (entry, path) in files)
                Unpack(entry, path);
        }
        catch
        {
            Dispose();
            throw;
        }
    }

    public static long MostBytes { get; set; } = 4L << 30;

    /// <summary>Takes the place of all mods. Nothing may have their files open.</summary>
    public void Install() => Replace(() => Directory.Move(unpacked, ModPathHelper.AllModDeployRoot));

    /// <summary>Deletes all mods.</summary>
    public static void Clear() => Replace(static () => ModPathHelper.AllModDeployRoot.CreateDir());

    public void Dispose() => unpacked.SafeDelFolder();

    private static void Replace(Action place)
    {
        var (mods, old) = (ModPathHelper.AllModDeployRoot, ModPathHelper.ReplacedMods);
        old.DelFolder();
        Directory.Move(mods.CreateDir(), old);
        try
        {
            place();
        }
        catch
        {
            Directory.Move(old, mods);
            throw;
        }
        old.SafeDelFolder();
    }

    private static ZipArchive Open(byte[] zipped)
    {
        try
        {
            return new(new MemoryStream(zipped), ZipArchiveMode.Read);
        }
        catch (InvalidDataException e)
        {
            throw new InvalidDataException("压缩包已损坏，拒绝安装。", e);
        }
    }

    /// <summary>Everything belongs into the folder of a mod, which has its name in lower case.</summary>
    private static string PathOf(string name)
    {
        var parts = name.Replace('\\', '/').Split('/', 2);
        if (parts is [var mod, var path] && ModPathHelper.IsValidModName(mod))
        {
            var root = unpacked.Sub(mod.ToLowerInvariant());
            var file = Path.GetFullPath(Path.Combine(root, path));
            if (file != root && file.IsSubOf(root))
                return file;
        }
        throw new InvalidDataException($"压缩包里的[{name}]不在任何MOD的目录之内，拒绝安装。");
    }

    private static void Unpack(ZipArchiveEntry entry, string path)
    {
        using var from = entry.Open();
        using var to = path.OpenWriteStream();
        var buffer = new byte[1 << 16];
        var (length, sum) = (0L, 0u);
        while (from.Read(buffer) is > 0 and var read && length <= entry.Length)
        {
            to.Write(buffer, 0, read);
            length += read;
            sum = Crc32.Continue(sum, buffer.AsSpan(0, read));
        }
        Mini.ThrowIfFalse(length == entry.Length && sum == entry.Crc32, "压缩包里的[{0}]已损坏，拒绝安装。", entry.FullName);
    }
}
