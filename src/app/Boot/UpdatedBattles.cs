using Corvane.ResourceManager;
using MLib.Files;

namespace QinglanValley;

/// <summary>What an update changed of the battles, as plain files: the game host fights, too, and has no bundles.</summary>
internal static class UpdatedBattles
{
    private static readonly string[] bundles = ["battleassets.bundle", "battlebox.bundle"];

    /// <summary>Null while they are as they were shipped.</summary>
    public static string? Folder()
    {
        if (Array.TrueForAll(bundles, static name => HotPatch.TryGetFilePathInPatch(name) is null))
            return null;
        try
        {
            var files = Array.ConvertAll(bundles, HotPatch.GetABFilePath);
            return new UnpackedVersions(KXAppEngine.InTemp("Battles")).Folder(
                MD5Utils.Encrypt(string.Concat(files.Select(MD5Utils.GetMD5WithFilePath))),
                folder => Array.ForEach(files, file => Unpack(file, folder)));
        }
        catch (Exception e) when (e is IOException or UnauthorizedAccessException or InvalidDataException)
        {
            DefaultLogger.Booter.NoTouch().Error(e, "战斗规则无法导出，本地服务使用安装包自带的规则");
            return null;
        }
    }

    private static void Unpack(string file, string folder)
    {
        var assets = World.Current.Assets;
        var isOpen = assets.Open.Any(bundle => bundle.FilePath == file);
        var bundle = assets.OpenBundle(file) ?? throw new InvalidDataException($"{file} is no bundle");
        foreach (var key in bundle.KeysOf(typeof(TextAsset)))
            SafePath.Below(folder, key).WriteAllText(bundle.Get<TextAsset>(key)!.Text);
        // What was only opened for this isn't among the game's own yet.
        if (!isOpen)
            bundle.Unload();
    }
}
