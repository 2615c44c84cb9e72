using MLib.Files;

namespace K7.Shared;

/// <summary>Packs the sources of the design data, to hand them to somebody.</summary>
public static class CTDataZipper
{
    private static readonly HashSet<string> _IncludeFolders = ["excel", "reg", "YamlAssets"];

    public static string Do(string zipFile)
    {
        var data = Mini.GetFolderOrThrow("RV58/data");
        new KXFastZip { IgnoreDelegate = path => !_IncludeFolders.Contains(data.GetRelativePath(path).Split('/')[0]) }
            .ZipFolder(data, zipFile, null);
        DefaultLogger.One.Info($"[{data}] > [{zipFile}]");
        return zipFile;
    }
}
