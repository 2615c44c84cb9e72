/*
 * Carries a direction, without any position, to the room under CLIENT_MOVE.
 */
namespace KXFrameWork.Demo.Lumo.SharedData;

[ProtoContract]
public sealed class ClientMoveMessage : GameMessage
{
    [ProtoMember(1)] public float dx;
    [ProtoMember(2)] public float dy;

    public ClientMoveMessage() => stateCode = MsgCode.CLIENT_MOVE;
}
