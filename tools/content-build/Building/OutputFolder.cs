using System.Collections.Concurrent;
using System.Security.Cryptography;
using Engine;

namespace ContentBuild;

/// <summary>The files that builds write. Each has a stamp of all that went into it, kept in a state file: while it is the same, so is the file.</summary>
internal sealed class OutputFolder
{
    private readonly string folder, stateFile;
    private readonly Dictionary<string, Written> before = [];
    private readonly ConcurrentDictionary<string, Written> now = [];
    private readonly ConcurrentQueue<string> changed = [];

    private sealed record Written(string Stamp, long Size, string Md5);

    public OutputFolder(string folder, string stateFile)
    {
        (this.folder, this.stateFile) = (folder, stateFile);
        if (!File.Exists(stateFile))
            return;
        var lines = File.ReadAllLines(stateFile);
        Inputs = lines.FirstOrDefault("");
        foreach (var line in lines.Skip(1))
        {
            if (line.Split('\t') is [var name, var stamp, var size, var md5] && long.TryParse(size, out var bytes))
                before[name] = new(stamp, bytes, md5);
        }
    }

    /// <summary>Stands for everything that the last finished build looked at.</summary>
    public string Inputs { get; } = "";

    /// <summary>What this build wrote or removed.</summary>
    public IReadOnlyCollection<string> Changed => changed;

    /// <summary>What other tools put beside the files of the last build.</summary>
    public IEnumerable<string> Others => Directory.Exists(folder)
        ? Directory.GetFiles(folder).Where(file => !before.ContainsKey(Path.GetFileName(file))).Order(StringComparer.Ordinal)
        : [];

    /// <summary>The MD5 sums of this build's files, and of those.</summary>
    public IEnumerable<(string Name, string Md5)> Sums =>
        now.Select(file => (file.Key, file.Value.Md5))
            .Concat(Others.Where(file => !now.ContainsKey(Path.GetFileName(file))).Select(file => (Path.GetFileName(file), Md5Of(file))))
            .OrderBy(file => file.Item1, StringComparer.Ordinal);

    /// <summary>Whether all files are as the last build left them.</summary>
    public bool IsWhole => before.Count > 0 && before.Keys.All(Stands);

    /// <summary>Whether a file with this stamp would be written.</summary>
    public bool Wants(string name, string stamp) => before.GetValueOrDefault(name)?.Stamp != stamp || !Stands(name);

    /// <summary>Writes a file if its stamp is new. It appears when it is whole.</summary>
    public void Update(string name, string stamp, Action<Stream> write)
    {
        if (!Wants(name, stamp))
        {
            now[name] = before[name];
            return;
        }
        var path = Path.Combine(folder, name);
        Directory.CreateDirectory(Path.GetDirectoryName(path)!);
        string md5;
        long size;
        using (var file = File.Create($"{path}.new"))
        {
            write(file);
            size = file.Length;
            file.Position = 0;
            md5 = Convert.ToHexString(MD5.HashData(file));
        }
        File.Move($"{path}.new", path, overwrite: true);
        now[name] = new(stamp, size, md5);
        changed.Enqueue(name);
    }

    /// <summary>Ends a build: removes what it had no use for, and remembers the rest.</summary>
    public void Finish(string inputs)
    {
        foreach (var stale in before.Keys.Except(now.Keys))
        {
            File.Delete(Path.Combine(folder, stale));
            changed.Enqueue(stale);
        }
        Directory.CreateDirectory(Path.GetDirectoryName(Path.GetFullPath(stateFile))!);
        File.WriteAllLines(stateFile, [inputs, .. now.OrderBy(file => file.Key, StringComparer.Ordinal)
            .Select(file => $"{file.Key}\t{file.Value.Stamp}\t{file.Value.Size}\t{file.Value.Md5}")]);
    }

    private static string Md5Of(string path)
    {
        using var file = File.OpenRead(path);
        return Convert.ToHexString(MD5.HashData(file));
    }

    private bool Stands(string name) => new FileInfo(Path.Combine(folder, name)) is { Exists: true } file && file.Length == before[name].Size;
}

/// <summary>One asset on its way into a bundle. A file is read only when its bundle is written: until then its stamp stands for its content.</summary>
internal sealed record PackedEntry(string Key, EntryKind Kind, string Stamp, Func<byte[]> Read, byte[]? Settings, IReadOnlyList<string> Links);

/// <summary>Lets one build at a time write to an output folder. Others wait until it is disposed.</summary>
internal static class Turn
{
    public static async Task<IDisposable> Take(string stateFile)
    {
        Directory.CreateDirectory(Path.GetDirectoryName(Path.GetFullPath(stateFile))!);
        while (true)
        {
            try
            {
                return new FileStream($"{stateFile}.lock", FileMode.OpenOrCreate, FileAccess.ReadWrite, FileShare.None);
            }
            catch (IOException) when (File.Exists($"{stateFile}.lock"))
            {
                await Task.Delay(50);
            }
        }
    }
}
