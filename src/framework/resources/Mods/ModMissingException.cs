namespace Corvane.ResourceManager;

/// <summary>A mod needs another one that isn't there.</summary>
public sealed class ModMissingException(string mod, string reqMod) : Exception($"Mod[{mod}]需要的Mod[{reqMod}]不存在")
{
    public string Mod => mod;
    public string ReqMod => reqMod;
}
