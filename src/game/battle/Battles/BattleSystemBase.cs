namespace K7.BattleSystem;

/// <summary>A part of a battle's rules that lives as long as the battle.</summary>
public abstract class BattleSystemBase(BattleInstance battle)
{
    protected readonly BattleInstance _battle = battle;
}

/// <summary>A part of the rules that each team has for itself.</summary>
public abstract class BattleTeamSystemBase(BattleInstance battle, BattleTeamInstance team) : BattleSystemBase(battle)
{
    protected readonly BattleTeamInstance _team = team;
}

/// <summary>A part of the rules that each role has for itself.</summary>
public abstract class BattleRoleSystemBase(BattleInstance battle, BattleRoleInstance role) : BattleSystemBase(battle)
{
    protected readonly BattleRoleInstance _role = role;
}

/// <summary>Something of a battle that has a number there: a team, a role, a card, a skill.</summary>
public abstract class BattleObjectInstanceBase(BattleInstance battle)
{
    protected readonly BattleInstance _battle = battle;

    public BattleInstance Battle => _battle;

    public int Id { get; } = battle.IDStore.Next();
}

/// <summary>Numbers the objects of a battle, whatever they are: 1, 2, 3 …</summary>
public sealed class BattleIDStore
{
    private int last;

    public int Next() => ++last;
}
