using Booter;
using Corvane.ResourceManager;

namespace KXFrameWork.Code;

/// <summary>What the last update said its files are.</summary>
internal static class CodeIndex
{
    /// <summary>In the player's data folder.</summary>
    public const string FileName = "gameversion.xml";

    private static Dictionary<string, Patch> files = [];

    /// <summary>Code that came with an update runs only as it came. What developers put there themselves is theirs to answer for.</summary>
    /// <exception cref="InvalidDataException">Somebody changed the file.</exception>
    public static void MustBeGenuine(string file)
    {
        if (files.TryGetValue(Path.GetFullPath(file), out var patch) && File.Exists(file) && !patch.IsMd5(Helper.CalculateMD5(file)))
            throw new InvalidDataException($"[{file}]被修改，拒绝加载");
    }

    /// <summary>Before any of them is used.</summary>
    public static void Read()
    {
        var root = KXAppEngine.PersistentDataPath;
        var index = Path.Combine(root, FileName);
        var patches = File.Exists(index) ? Helper.DeserializeXML<GameVersionInfo>(File.ReadAllText(index))?.patches?.files ?? [] : [];
        files = patches.DistinctBy(static patch => patch.Place()).ToDictionary(patch => Path.GetFullPath(Path.Combine(root, patch.Place())));
    }
}
