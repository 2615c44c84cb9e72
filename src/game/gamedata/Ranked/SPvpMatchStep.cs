/*
 * Numbers the first steps of a match: chat, then a pick by each side.
 */
namespace RV58.Server.Shared;

public static class SPvpMatchStep
{
    public const int Chat = 0;
    public const int PICK_USER_A_1 = 1;
    public const int PICK_USER_B_1 = 2;
}
