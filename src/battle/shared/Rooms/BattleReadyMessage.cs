namespace K7.BattleSystem.ServerShared;

[ProtoContract(ImplicitFields = ImplicitFields.AllFields)]
public sealed class BattleReadyMessage : GameMessage
{
    public int Id;

    public BattleReadyMessage() => StateCode = MsgCode.BATTLE_READY;
}
