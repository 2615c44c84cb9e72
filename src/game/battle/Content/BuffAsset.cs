namespace K7.BattleSystem;

public sealed class BuffAsset : BattleAssetBase
{
    public string Name = "";
    public BUFF_TYPE Type;
    public string Desc = "";

    /// <summary>"maxhp,100|dps,[&amp;[%buff_level%]*5&amp;]".</summary>
    public string AttrEffect = "";

    /// <summary>1 or more: a new one takes the levels of the old ones.</summary>
    public int MergeLevel;
    public int MaxLevel;
    public string EffectPath = "";
    public bool RemoveWhenRoleDrop;
    public bool RemoveWhenRoleDie;

    /// <summary>A script, run on the role that gets it.</summary>
    public string TriggerCmds = "";
}
