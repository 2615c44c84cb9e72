using System.Reflection.PortableExecutable;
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
        try
        {
            foreach (var patch in Read())
            {
                var file = Path.Combine(KXAppEngine.PersistentDataPath, patch.Place());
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

    /// <summary>Where the files lie that it lists and the next one doesn't: the server has taken them back.</summary>
    public static List<string> NotIn(IEnumerable<Patch> next)
    {
        try
        {
            return [.. Read().Select(static patch => patch.Place()).Except(next.Select(static patch => patch.Place()), StringComparer.OrdinalIgnoreCase)];
        }
        catch (Exception e)
        {
            // The next one takes the place of a damaged one, too.
            EngineConsole.Warn(e.Message);
            return [];
        }
    }

    private static IEnumerable<Patch> Read()
    {
        var index = Path.Combine(KXAppEngine.PersistentDataPath, FileName);
        var files = File.Exists(index) ? Helper.DeserializeXML<GameVersionInfo>(File.ReadAllText(index))?.patches?.files : null;
        return (files ?? []).DistinctBy(static patch => patch.Place(), StringComparer.OrdinalIgnoreCase);
    }
}

internal static class CodeModule
{
    private const int BadImage = 1;

    /// <summary>0 for a module of code.</summary>
    public static int Check(ReadOnlySpan<byte> module)
    {
        try
        {
            using var reader = new PEReader([.. module]);
            return reader.HasMetadata ? 0 : BadImage;
        }
        catch (BadImageFormatException)
        {
            return BadImage;
        }
    }
}
