/*
 * Pairs a bullet with its target, the one player HasUser compares here.
 */
namespace KXFrameWork.Demo.Lumo.SharedData;

[ProtoContract]
public sealed class HitMessage : GameMessage
{
    [ProtoMember(1)] public GamePlayer? target;
    [ProtoMember(2)] public BulletInstance? bullet;

    public HitMessage() => stateCode = MsgCode.HIT;
}
