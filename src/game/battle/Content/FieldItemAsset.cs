namespace K7.BattleSystem;

/// <summary>A thing on the field that acts by itself.</summary>
public sealed class FieldItemAsset : BattleAssetBase
{
    public string Skill = "";
    public string Model = "";

    /// <summary>"maxhp,100;dps,20".</summary>
    public string Attr = "";
    public string Tag = "";
}
