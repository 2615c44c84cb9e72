/*
 * Carries timeleft alone, without the lists that SyncMessage adds.
 */
namespace KXFrameWork.Demo.Lumo.SharedData;

[ProtoContract]
public sealed class TimeMessage : GameMessage
{
    [ProtoMember(1)] public int timeleft;

    public TimeMessage() => stateCode = MsgCode.SYNC_TIME;
}
