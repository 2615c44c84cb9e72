namespace K7.BattleSystem;

/// <summary>Something of a battle that has a number there: a team, a role, a card, a skill.</summary>
public abstract class BattleObjectInstanceBase(BattleInstance battle)
{
    protected readonly BattleInstance _battle = battle;

    public BattleInstance Battle => _battle;

    public int Id { get; } = battle.IDStore.Next();
}
