namespace K7.BattleSystem;

/// <summary>What a script belongs to: a skill, a buff.</summary>
public interface IBattleCastSource
{
    string Key { get; }
}
