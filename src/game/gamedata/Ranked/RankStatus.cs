/*
 * Numbers the states of a ranked match: 0 to 4 follow it from the picks to the end, and those from
 * 100 on stand for a timeout, an error or a player who gave up.
 */
namespace RV58.Server.Shared;

public static class RankStatus
{
    public const int BANPICK = 0;
    public const int WAIT_FOR_SUBMIT = 1;
    public const int WAIT_FOR_COMPUTE = 2;
    public const int COMPUTING = 3;
    public const int FINISHED = 4;
    public const int TIMEOUT = 100;
    public const int COMPUTE_FAILED = 101;
    public const int INTERNAL_ERROR = 102;
    public const int SUBMIT_TIMEOUT = 103;
    public const int COMPUTE_TIMEOUT = 104;
    public const int ONE_GIVEUP = 105;
    public const int JOINROOM_TIMEOUT = 106;
    public const int BP_TIMEOUT_CONNECT = 107;
    public const int SUBMIT_TIMEOUT_CONNECT = 108;
}
