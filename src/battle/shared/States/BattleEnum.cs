namespace K7;

public static class BattleEnum
{
    public enum BattleMode
    {
        /// <summary>Against another player's team, and nobody plays cards by hand.</summary>
        AutoPvp = -2,
        Pvp = -1,
        PveNormal = 0,
    }

    /// <summary>Whose dead vanish instead of going back to the bench.</summary>
    public enum EnemyDeathMode
    {
        Default = 0,
        AllDispear = 1,
        EnemyDispear = 2,
    }
}
