/*
 * Lists the integer codes that say what a message is about. A message carries its code in
 * StateCode, as TestMessage does with TEST, so sender and receiver must use the same numbers.
 */
namespace K7.BattleSystem.ServerShared;

/// <summary>What a <see cref="GameMessage"/> is about.</summary>
public static class MsgCode
{
    public const int USER_JOIN = 1;
    public const int USER_STATE_UPDATE = 2;
    public const int USER_QUIT = 3;
    public const int BATTLE_INIT = 10;
    public const int BATTLE_READY = 11;
    public const int BATTLE_SYNC = 12;
    public const int BATTLE_OVER = 13;
    public const int OPERATION = 50;
    public const int CLIENT_JOIN = 100;
    public const int CLIENT_MOVE = 101;
    public const int CLIENT_QUIT = 102;
    public const int TEST = 1000;
}
