/*
 * Numbers general outcomes from 1, so a forgotten code doesn't pass for Success.
 */
namespace RV58.Server.Shared;

public enum CommonRetCode
{
    Success = 1,
    Fail = 2,
    Other = 3,
}
