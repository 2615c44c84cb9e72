namespace Corvane.ResourceManager;

public sealed class AssetNotFoundException(string modName, string shortKey) : Exception($"在MOD[{modName}]中找不到资源 [{shortKey}]")
{
    public string ModName => modName;
    public string ShortKey => shortKey;
}
