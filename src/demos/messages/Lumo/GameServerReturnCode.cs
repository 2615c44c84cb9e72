/*
 * Numbers the outcomes of a request, 0 for success and the rest from 1000.
 */
namespace KXFrameWork.Demo.Lumo.SharedData;

public static class GameServerReturnCode
{
    public const int OK = 0;
    public const int DUPLICATE_USERNAME = 1000;
    public const int USER_NOT_EXIST = 1001;
    public const int CAN_NOT_FIRE_WHILE_NOT_MOVING = 1002;
    public const int PLAYER_POSITION_HIT = 1003;
}
