/*
 * Names the digits that a turn order is written in: bans before picks, and A before B.
 */
namespace RV58.Server.Shared;

/// <summary>The digits of a turn order.</summary>
public static class BanPickTurnCode
{
    public const int IDLE = 0;
    public const int BAN_USERA = 1;
    public const int BAN_USERB = 2;
    public const int PICK_USERA = 3;
    public const int PICK_USERB = 4;
    public const int BP_FINISH = 5;
}
