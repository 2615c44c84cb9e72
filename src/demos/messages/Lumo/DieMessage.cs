/*
 * Reports a death with its bullet; HasUser finds it for the killer as well as for the player.
 */
namespace KXFrameWork.Demo.Lumo.SharedData;

/// <summary>Nobody may be the killer.</summary>
[ProtoContract]
public sealed class DieMessage : GameMessage
{
    [ProtoMember(1)] public GamePlayer? player;
    [ProtoMember(2)] public GamePlayer? killer;
    [ProtoMember(3)] public BulletInstance? bullet;

    public DieMessage() => stateCode = MsgCode.DIE;
}
