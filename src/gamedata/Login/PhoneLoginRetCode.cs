/*
 * Numbers the outcomes of a phone login; two of them, 1 and 2, mean success.
 */
namespace RV58.Server.Shared;

public enum PhoneLoginRetCode
{
    LoginSuccess = 1,
    RegisterSuccess = 2,
    KeyIsInvalid = 3,
    WrongVfCode = 4,
    Forbidden = 5,
    IpForbidden = 6,
    DeviceForbidden = 7,
    Ban = 8,
    GMOnline = 9,
    Failed = 10,
}
