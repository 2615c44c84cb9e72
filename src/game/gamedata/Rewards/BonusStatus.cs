/*
 * Tells whether a reward is out of reach, open or already fetched.
 */
namespace RV58.Server.Shared;

public enum BonusStatus
{
    NotGet = 1,
    CanGet = 2,
    AlreadyGet = 3,
}
