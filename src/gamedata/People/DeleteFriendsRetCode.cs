/*
 * Numbers the outcomes of removing a friend; an unset 0 isn't Success.
 */
namespace RV58.Server.Shared;

public enum DeleteFriendsRetCode
{
    Success = 1,
    Error = 2,
}
