namespace K7.BattleSystem;

/// <summary>How a role picks its enemy.</summary>
public enum SearchEnemyMode
{
    /// <summary>The nearest.</summary>
    DEFAULT = 0,

    /// <summary>Who hurt it most.</summary>
    REVENGE = 1,
    RANDOM = 2,

    /// <summary>The weakest.</summary>
    KILL = 3,

    /// <summary>The strongest.</summary>
    CARRY = 4,

    /// <summary>Who has most buffs.</summary>
    BUFF_KILL = 5,
}
