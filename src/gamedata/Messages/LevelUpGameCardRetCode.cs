/*
 * Numbers the outcomes of levelling a card; PlayerLevelUp is a value apart from Success, so test
 * for both.
 */
namespace RV58.Server.Shared;

public enum LevelUpGameCardRetCode
{
    Success = 1,
    PlayerLevelUp = 2,
    Fail = 3,
}
