namespace KXFrameWork.Demo.Lumo.SharedData;

public static class MsgCode
{
    // From the room.
    public const int USER_JOIN = 1;
    public const int USER_STATE_UPDATE = 2;
    public const int USER_QUIT = 3;
    public const int HIT = 5;
    public const int DIE = 6;
    public const int SYNC = 7;
    public const int NEW_ROUND = 9;

    // Inside it.
    public const int MOVE_AND_FIRE = 4;
    public const int SYNC_TIME = 8;

    // To the room.
    public const int CLIENT_JOIN = 100;
    public const int CLIENT_MOVE = 101;
    public const int CLIENT_QUIT = 102;

    /// <summary>A packed call, either way.</summary>
    public const int Method = 103;
}
