/*
 * Carries an id to the room under the CLIENT_JOIN code.
 */
namespace KXFrameWork.Demo.Lumo.SharedData;

[ProtoContract]
public sealed class ClientJoinMessage : GameMessage
{
    [ProtoMember(1)] public string? id;

    public ClientJoinMessage() => stateCode = MsgCode.CLIENT_JOIN;
}
