using MLib.Files;

namespace Corvane.ResourceManager;

/// <summary>
/// An archive of mods, a folder for each, from wherever. It is unpacked beside the mods and only takes their place when all of
/// it is there and whole; until then, and after any failure, the old ones stay.
/// </summary>
internal sealed class ModArchive : IDisposable
{
    private static readonly string unpacked = ModPathHelper.AllModDeployRoot + ".new";

    /// <summary>Leaves nothing behind when the archive is damaged, or isn't one of mods.</summary>
    public ModArchive(byte[] zipped)
    {
        unpacked.DelFolder();
        try
        {
            new KXFastZip().UnZip(zipped, unpacked, null);
            Mini.ThrowIfTrue(ModPathHelper.GetAllModNamesFromDir(unpacked).Count == 0, "里面没有MOD");
        }
        catch (Exception e)
        {
            Dispose();
            throw new InvalidDataException($"压缩包不能用，拒绝安装。{e.Message}", e);
        }
    }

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
}

/// <summary>Whoever binds this service may allow developers to change the mods of a running game. Without it nobody can.</summary>
public interface IModUploadCheck
{
    bool CanModifyMod();
}

public class ModUploadCheck(bool can) : IModUploadCheck
{
    public virtual bool CanModifyMod() => can;
}
