namespace K7.BattleSystem;

/// <summary>Seats and rage of a battle.</summary>
public sealed class BattleConfigAsset : BattleAssetBase
{
    /// <summary>How many heroes of a side fight at once.</summary>
    public int SubRoleLimit = 3;

    public int InitNuqi = 8;
    public int NuqiLimit = 10;
    public float RecNuqiPerSecond = 0.75f;
}
