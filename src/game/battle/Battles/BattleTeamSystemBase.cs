namespace K7.BattleSystem;

/// <summary>A part of the rules that each team has for itself.</summary>
public abstract class BattleTeamSystemBase(BattleInstance battle, BattleTeamInstance team) : BattleSystemBase(battle)
{
    protected readonly BattleTeamInstance _team = team;
}
