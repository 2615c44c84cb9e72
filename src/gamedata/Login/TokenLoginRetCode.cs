/*
 * Numbers the outcomes of a token login; an unset 0 is neither Success nor a refusal.
 */
namespace RV58.Server.Shared;

public enum TokenLoginRetCode
{
    Success = 1,
    InvalidToken = 2,
    Ban = 3,
    GMOnline = 4,
    NoRealNameAuth = 5,
    ForbiddenMinors = 6,
    Failed = 7,
}
