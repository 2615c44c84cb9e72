/*
 * Numbers the outcomes of a friend request; SameUid is apart from Duplicated.
 */
namespace RV58.Server.Shared;

public enum ApplyFriendsRetCode
{
    Success = 1,
    Duplicated = 2,
    SameUid = 3,
}
