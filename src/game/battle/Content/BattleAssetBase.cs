namespace K7.BattleSystem;

/// <summary>Something that authors wrote for battles. It is called like its file, and known by that within its kind.</summary>
[NoNullStringToEmpty]
public abstract class BattleAssetBase
{
    public string Key { get; internal set; } = "";

    public string PK => Key;
}
