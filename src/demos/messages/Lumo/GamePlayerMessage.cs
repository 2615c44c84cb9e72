/*
 * Carries one player for joining, updating or quitting, so the caller chooses the code.
 */
namespace KXFrameWork.Demo.Lumo.SharedData;

[ProtoContract]
public sealed class GamePlayerMessage : GameMessage
{
    [ProtoMember(1)] public GamePlayer? player;

    /// <summary>
    /// Lets the serializer create the message before it fills the fields.
    /// </summary>
    public GamePlayerMessage()
    {
    }

    public GamePlayerMessage(int code, GamePlayer player) => (stateCode, this.player) = (code, player);
}
