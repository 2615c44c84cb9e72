namespace K7.BattleSystem;

public sealed class TalentAsset : BattleAssetBase
{
    public string Name = "";
    public string Icon = "";
    public string Desc = "";

    /// <summary>A script, run on its role when the role joins.</summary>
    public string TriggerCmds = "";
}
