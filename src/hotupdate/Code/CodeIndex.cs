using Booter;
using Corvane.ResourceManager;

namespace KXFrameWork.Code;

/// <summary>What the last update said its files are.</summary>
internal static class CodeIndex
{
    /// <summary>In the player's data folder.</summary>
    public const string FileName = "gameversion.xml";

    /// <summary>All files are there, as they came. What developers put beside them is theirs to answer for.</summary>
    public static bool IsWhole()
    {
        var root = KXAppEngine.PersistentDataPath;
        var index = Path.Combine(root, FileName);
        try
        {
            var patches = File.Exists(index) ? Helper.DeserializeXML<GameVersionInfo>(File.ReadAllText(index))?.patches?.files ?? [] : [];
            foreach (var patch in patches.DistinctBy(static patch => patch.Place(), StringComparer.OrdinalIgnoreCase))
            {
                var file = Path.Combine(root, patch.Place());
                if (!File.Exists(file) || !patch.IsMd5(Helper.CalculateMD5(file)))
                    throw new InvalidDataException($"[{file}]缺失或被修改，拒绝加载");
            }
            return true;
        }
        catch (Exception e)
        {
            EngineConsole.Error(e.Message);
            return false;
        }
    }
}
