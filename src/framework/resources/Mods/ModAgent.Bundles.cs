using MLib.Files;

namespace Corvane.ResourceManager;

// The files of its bundles begin with the mod's name, or with a stand-in where that name would do harm.
public sealed partial class ModAgent
{
    internal const string NameStandIn = "vasko";

    public bool MayHasAbs => ABSDeployRoot.ExistsAsFolder();

    /// <summary>The languages for which the mod brings tables; null is the common one.</summary>
    public string?[] ValueBundles
    {
        get
        {
            var tags = new HashSet<string?>();
            if (IsAbExistsInDeployRaw(KXEngineEnv.CEValuesABName) || IsAbExistsInDeployRaw(KXEngineEnv.CEValuesABNameListVer))
                tags.Add(null);
            tags.UnionWith(GetAbNamesRaw(KXEngineEnv.CEValuesV2ABNameFilter).Select(KXEngineEnv.GetV2Tag).Where(StrReadExt.NotEmpty));
            tags.UnionWith(GetAbNamesRaw(KXEngineEnv.CEValuesV2ABNameFilterListVer).Select(KXEngineEnv.GetV2TagListVer).Where(StrReadExt.NotEmpty));
            return [.. tags];
        }
    }

    /// <summary>The name under which a bundle may lie there as well.</summary>
    public string GetFallBackAB(string ab) => ab.StartsWithG(ModName) ? NameStandIn + ab[ModName.Length..] : ab;

    public bool IsAbExistsInDeployRaw(string ab) => PathOf(ab).ExistsAsFile();
    public bool IsAbExistsInDeploy(string ab) => IsAbExistsInDeployRaw(ab) || IsAbExistsInDeployRaw(GetFallBackAB(ab));

    /// <summary>Where a bundle is, or would be.</summary>
    public string GetABPathInDeploy(string ab) => PathOf(GetFallBackAB(ab)) is var standIn && standIn.ExistsAsFile() ? standIn : PathOf(ab);

    public List<string> GetAbNamesRaw(string pattern, SearchOption searchOption = SearchOption.TopDirectoryOnly) =>
        [.. ABSDeployRoot.GetFiles(pattern, searchOption).Select(static file => file.Name)];

    private string PathOf(string ab) => ABSDeployRoot.EasySub(ab);
}
