/*
 * Pairs a player with a bullet, either of which may be null.
 */
namespace KXFrameWork.Demo.Lumo.SharedData;

[ProtoContract]
public sealed class MoveAndFireMessage : GameMessage
{
    [ProtoMember(1)] public GamePlayer? player;
    [ProtoMember(2)] public BulletInstance? bullet;

    public MoveAndFireMessage() => stateCode = MsgCode.MOVE_AND_FIRE;
}
