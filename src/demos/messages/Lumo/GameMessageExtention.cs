/*
 * Tells whether a message concerns a named player, picking the field to compare by stateCode.
 */
namespace KXFrameWork.Demo.Lumo.SharedData;

public static class GameMessageExtention
{
    /// <summary>The message is about this player.</summary>
    public static bool HasUser(this GameMessage message, string user)
    {
        // The code decides the cast, so a code that doesn't fit the message's class throws
        // InvalidCastException. Codes not listed give false.
        return message.stateCode switch
        {
            MsgCode.USER_JOIN or MsgCode.USER_STATE_UPDATE or MsgCode.USER_QUIT => Is(((GamePlayerMessage)message).player),
            MsgCode.MOVE_AND_FIRE => Is(((MoveAndFireMessage)message).player),
            MsgCode.HIT => Is(((HitMessage)message).target),
            MsgCode.DIE => Is(((DieMessage)message).killer) || Is(((DieMessage)message).player),
            MsgCode.SYNC => ((SyncMessage)message).players?.Exists(Is) ?? false,
            _ => false,
        };

        // A missing player, such as a null killer, matches no real name.
        bool Is(GamePlayer? player) => player?.Name == user;
    }
}
