namespace K7.BattleSystem;

/// <summary>How a kind of affix is described.</summary>
public sealed class AffixAsset : BattleAssetBase
{
    public string Name = "";
    public string KeyParam = "";
    public string CommonParam = "";
    public string Rule = "";
    public string Desc = "";
    public string Tag = "";

    public string[] CommonParams => CommonParam.Split(',');
}
