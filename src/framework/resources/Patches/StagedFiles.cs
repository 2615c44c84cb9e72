namespace Corvane.ResourceManager;

/// <summary>
/// Files of an update on their way into a folder. They arrive one by one, perhaps over several starts of the game, and take
/// their places all together: whoever reads the folder finds the old content or the new one, never some of both.
/// </summary>
/// <param name="root">The folder that they are for.</param>
/// <param name="name">Tells this update from others into the same folder.</param>
public sealed class StagedFiles(string root, string name)
{
    /// <summary>Below the root, for all that is on its way.</summary>
    public const string Folder = "_updates";

    private const string ListFile = "_moves.txt";

    private readonly string stage = Path.Combine(root, Folder, name);

    private string MovesFile => Path.Combine(stage, ListFile);

    /// <summary>Before files are replaced: whoever has one of them open closes it.</summary>
    public static event Action? Replacing;

    /// <summary>Where a file waits that is to lie at this place below the root.</summary>
    /// <exception cref="InvalidDataException">No file may lie there.</exception>
    public string Waiting(string place)
    {
        if (place.StartsWith(Folder + "/", StringComparison.OrdinalIgnoreCase) || place == ListFile)
            throw new InvalidDataException($"文件名[{place}]不合法，拒绝使用");
        return SafePath.Below(stage, place);
    }

    /// <summary>Puts files into their places and removes others. From now on only the new content is valid, even if the game ends meanwhile.</summary>
    /// <exception cref="IOException">Some files couldn't be replaced; the next start does it.</exception>
    public void Commit(IEnumerable<string> arrived, IEnumerable<string> removed)
    {
        Directory.CreateDirectory(stage);
        var written = MovesFile + ".new";
        using (var file = File.Create(written))
        {
            using var lines = new StreamWriter(file, leaveOpen: true);
            foreach (var place in removed)
                lines.WriteLine($"-{place}");
            foreach (var place in arrived)
                lines.WriteLine($"+{place}");
            lines.Flush();
            file.Flush(flushToDisk: true);
        }
        File.Move(written, MovesFile, overwrite: true);
        Replacing?.Invoke();
        Finish();
    }

    /// <summary>At the start of the game, before anybody reads the folder: ends every <see cref="Commit"/> that was interrupted.</summary>
    public static void FinishAll(string root)
    {
        var all = Path.Combine(root, Folder);
        if (!Directory.Exists(all))
            return;
        foreach (var one in Directory.GetDirectories(all))
        {
            try
            {
                new StagedFiles(root, Path.GetFileName(one)).Finish();
            }
            catch (Exception e)
            {
                // The game starts with what is there, whatever became of the list.
                EngineConsole.Error($"更新文件无法就位：{e.Message}");
            }
        }
    }

    /// <summary>Forgets what has arrived so far.</summary>
    public void Clear()
    {
        if (Directory.Exists(stage))
            Directory.Delete(stage, true);
    }

    private void Finish()
    {
        if (!File.Exists(MovesFile))
            return;
        foreach (var line in File.ReadAllLines(MovesFile))
        {
            var place = SafePath.Below(root, line[1..]);
            if (line[0] == '-')
            {
                File.Delete(place);
            }
            else if (Waiting(line[1..]) is var waiting && File.Exists(waiting))
            {
                Directory.CreateDirectory(Path.GetDirectoryName(place)!);
                File.Move(waiting, place, overwrite: true);
            }
        }
        File.Delete(MovesFile);
        Clear();
    }
}

/// <summary>Where files may lie whose names came from a server.</summary>
public static class SafePath
{
    private static readonly string[] devices =
        ["CON", "PRN", "AUX", "NUL", .. Enumerable.Range(1, 9).SelectMany(i => new[] { $"COM{i}", $"LPT{i}" })];

    /// <summary>The path of a file in a folder, or below it.</summary>
    /// <exception cref="InvalidDataException">The name leads out of the folder, or isn't a name on every system.</exception>
    public static string Below(string folder, string? name)
    {
        if (name is null || !name.Split('/').All(IsName))
            throw new InvalidDataException($"文件名[{name}]不合法，拒绝使用");
        return Path.Combine(folder, name);
    }

    /// <summary>Whether it names a file, and nothing else on any system.</summary>
    public static bool IsName(string? name) =>
        name is { Length: > 0 and < 200 } and not [.., '.' or ' '] and not [' ', ..]
        && !name.AsSpan().ContainsAny("\\/:*?\"<>|") && !name.Any(char.IsControl)
        && !devices.Contains(name.Split('.')[0], StringComparer.OrdinalIgnoreCase) && !IsShort(name.Split('.')[0]);

    /// <summary>On Windows, "DEVELO~1.TXT" can be another name of "Developer.txt".</summary>
    private static bool IsShort(string name) => name is [.., >= '0' and <= '9'] && name.TrimEnd([.. "0123456789"]).EndsWith('~');
}
