namespace K7.BattleSystem;

/// <summary>How a role looks, as keys of what the screen shows.</summary>
public sealed class RoleModelAsset : BattleAssetBase
{
    public string Controller = "";
    public string Avatar = "";
    public string Prefab = "";

    /// <summary>For close views.</summary>
    public string HighPrefab = "";
}
