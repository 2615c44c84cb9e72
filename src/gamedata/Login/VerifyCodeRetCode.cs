/*
 * Numbers the outcomes around verification codes; Exist (7) and AlreadyExist (9) are separate
 * values, so handle both.
 */
namespace RV58.Server.Shared;

public enum VerifyCodeRetCode
{
    Success = 1,
    NotInit = 2,
    Invalid = 3,
    LimitPerDay = 4,
    NotExpire = 5,
    Failed = 6,
    Exist = 7,
    NotExist = 8,
    AlreadyExist = 9,
}
