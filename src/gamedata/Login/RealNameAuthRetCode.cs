/*
 * Numbers the outcomes of a real-name check; an unset 0 matches none.
 */
namespace RV58.Server.Shared;

public enum RealNameAuthRetCode
{
    Success = 1,
    WrongCode = 2,
    Existing = 3,
    TokenExpired = 4,
    Failed = 5,
}
