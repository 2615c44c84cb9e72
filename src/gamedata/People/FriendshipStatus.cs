namespace RV58.Server.Shared;

public static class FriendshipStatus
{
    public const int Apply = 100;
    public const int Valid = 101;
}
