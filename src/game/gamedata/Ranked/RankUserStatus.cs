/*
 * Numbers a player's states, from outside of ranked matches to within one.
 */
namespace RV58.Server.Shared;

public static class RankUserStatus
{
    public const int NOT_IN_RANK = 0;
    public const int CLIENT_READY = 1;
    public const int WAITING = 2;
    public const int RANKING = 3;
}
