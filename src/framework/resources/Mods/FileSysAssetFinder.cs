using MLib.Files;

namespace Corvane.ResourceManager;

/// <summary>Which assets there are as plain files.</summary>
public class FileSysAssetFinder
{
    private static readonly IKXLogger logger = KXLogManager.GetLogger("Asset");

    protected FileSysAssetFinder() { }

    public static bool IsResourceFile(string file) => true;

    /// <summary>The game's own, as they were unpacked. Nothing when they can't be listed.</summary>
    public static IEnumerable<string> EnumAllAssetKeyFromDefaultRawResDeployFolder()
    {
        var root = ModPathHelper.InnerRESDeployRoot;
        try
        {
            return root.GetAllFiles().Select(file => ModPathHelper.InnerRawAssetKeyRoot + root.GetRelativePath(file.FullName));
        }
        catch (Exception e) when (e is IOException or UnauthorizedAccessException)
        {
            logger.Fatal(e, "枚举目录时异常 [{0}]", root);
            return [];
        }
    }
}
