namespace K7.BattleSystem.ServerShared;

/// <summary>A message between a battle room and its players.</summary>
[ProtoContract(ImplicitFields = ImplicitFields.AllFields)]
[ProtoInclude(10, typeof(ClientJoinMessage))]
[ProtoInclude(11, typeof(TestMessage))]
[ProtoInclude(12, typeof(GamePlayerMessage))]
[ProtoInclude(13, typeof(BattleInitMessage))]
[ProtoInclude(14, typeof(BattleReadyMessage))]
[ProtoInclude(15, typeof(BattleOverMessage))]
[ProtoInclude(16, typeof(BattleSyncMessage))]
[ProtoInclude(17, typeof(HeartBeatMessage))]
public class GameMessage
{
    /// <summary>One of <see cref="MsgCode"/>.</summary>
    public int StateCode;
    public DataPackage Data;

    public override string ToString() => $"code:{StateCode}, data:{Data}";
}
