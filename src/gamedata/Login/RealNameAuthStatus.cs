/*
 * Tells how far a real-name check is; None is 4, so an unset 0 is not None.
 */
namespace RV58.Server.Shared;

public enum RealNameAuthStatus
{
    Checking = 1,
    Success = 2,
    Fail = 3,
    None = 4,
    Error = 5,
}
