/*
 * Sorts players by age band or special state; an unset 0 is none of them.
 */
namespace RV58.Server.Shared;

public enum RealNameUserType
{
    Unauthorized = 1,
    Age0to8 = 2,
    Age8to16 = 3,
    Age16to18 = 4,
    Adult = 5,
    SecretUser = 6,
    Checking = 7,
}
