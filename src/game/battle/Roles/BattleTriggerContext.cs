namespace K7.BattleSystem;

/// <summary>What a trigger waits for, and what it does then.</summary>
/// <param name="Key">One of <see cref="BattleTriggerKey"/>, or "timer:" and its seconds.</param>
/// <param name="ExecuteCmd">A script.</param>
public readonly record struct BattleTriggerContext(string Key, string? ExecuteCondition, string ExecuteCmd);
