namespace K7.BattleSystem;

/// <summary>A part of the rules that each role has for itself.</summary>
public abstract class BattleRoleSystemBase(BattleInstance battle, BattleRoleInstance role) : BattleSystemBase(battle)
{
    protected readonly BattleRoleInstance _role = role;
}
