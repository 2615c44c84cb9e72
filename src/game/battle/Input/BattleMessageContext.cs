namespace K7.BattleSystem;

/// <summary>What a player asks of the battle.</summary>
/// <param name="Role">Whom it is about, if anybody.</param>
public readonly record struct BattleMessageContext(BattleInstance Battle, BattleTeamInstance Team, BattleRoleInstance? Role, string StrData);
