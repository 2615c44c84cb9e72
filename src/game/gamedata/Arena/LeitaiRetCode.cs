/*
 * Numbered outcomes: 0 is success, the others name what was missing.
 */
namespace RV58.Server.Shared;

public enum LeitaiRetCode
{
    OK = 0,
    NoTicket = 1,
    MyInfoNull = 2,
    HeInfoNull = 3,
    NoLeitaiInfo = 4,
}
