namespace K7;

public enum BattleRoleState
{
    /// <summary>Acts, but is nobody on the field: an item, the caster of a team's cards.</summary>
    IsVirtual = -99,
    IsDead = -1,
    IsFighting = 0,
    OnBench = 1,
}
