/*
 * Numbers the outcomes of accepting a friend; an unset 0 is neither.
 */
namespace RV58.Server.Shared;

public enum AgreeFriendsRetCode
{
    Success = 1,
    NoApply = 2,
}
