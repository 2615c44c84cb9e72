namespace K7.BattleSystem;

/// <summary>A part of a battle's rules that lives as long as the battle.</summary>
public abstract class BattleSystemBase(BattleInstance battle)
{
    protected readonly BattleInstance _battle = battle;
}
