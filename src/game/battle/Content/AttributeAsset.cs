namespace K7.BattleSystem;

/// <summary>An attribute as players read it.</summary>
public sealed class AttributeAsset : BattleAssetBase
{
    public string Name = "";
    public float Default;
}
