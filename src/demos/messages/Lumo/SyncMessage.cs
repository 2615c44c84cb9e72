namespace KXFrameWork.Demo.Lumo.SharedData;

/// <summary>All that there is; the time left is in milliseconds.</summary>
[ProtoContract]
public sealed class SyncMessage : GameMessage
{
    [ProtoMember(1)] public List<GamePlayer>? players;
    [ProtoMember(2)] public List<BulletInstance>? bullets;
    [ProtoMember(3)] public int timeleft;

    public SyncMessage() => stateCode = MsgCode.SYNC;
}
